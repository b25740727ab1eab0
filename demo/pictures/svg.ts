import { createRequire } from 'node:module'

const require = createRequire(import.meta.url)

interface IconSet {
  icons: Record<string, { body: string }>
}

/** The icon files are large: each is read when the first picture needs it. */
const lazily = (file: string) => {
  let set: IconSet['icons'] | undefined
  return () => (set ??= (require(file) as IconSet).icons)
}

const emojis = lazily('@iconify-json/fluent-emoji-flat/icons.json')
const glyphs = lazily('@iconify-json/ph/icons.json')

export const emojiNames = () => Object.keys(emojis())

const placed = (body: string, grid: number, x: number, y: number, size: number, turn: number) => {
  const scale = Number((size / grid).toFixed(3))
  const turned = turn ? `rotate(${turn})` : ''
  return `<g transform="translate(${x} ${y})${turned}scale(${scale})translate(${-grid / 2} ${-grid / 2})">${body}</g>`
}

/** A coloured icon with its middle at x, y. */
export const emoji = (name: string, x: number, y: number, size: number, turn = 0) =>
  placed(emojis()[name].body, 32, x, y, size, turn)

/** A one-colour icon centred on x, y. Add "-fill" or "-duotone" to the name for a heavier variant. */
export const glyph = (name: string, x: number, y: number, size: number, colour: string, turn = 0) =>
  placed(glyphs()[name].body.replaceAll('currentColor', colour), 256, x, y, size, turn)

export const svg = (width: number, height: number, body: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${body}</svg>`

/** A linear gradient for `url(#id)`, top to bottom by default. */
export const run = (id: string, colours: string[], direction = 'x2="0" y2="1"') =>
  `<linearGradient id="${id}" ${direction}>${stops(colours)}</linearGradient>`

/** A radial gradient for `url(#id)`. */
export const glow = (id: string, colours: string[]) =>
  `<radialGradient id="${id}">${stops(colours)}</radialGradient>`

const stops = (colours: string[]) =>
  colours
    .map((colour, i) => `<stop offset="${i / (colours.length - 1)}" stop-color="${colour}"/>`)
    .join('')

export const rect = (x: number, y: number, width: number, height: number, fill: string, r = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${r}" fill="${fill}"/>`

export const circle = (x: number, y: number, r: number, fill: string, rest = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${rest}/>`

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }

const escape = (text: string) => text.replace(/[&<>"]/g, letter => escapes[letter])

export function text(
  words: string,
  x: number,
  y: number,
  size: number,
  fill: string,
  rest = 'text-anchor="middle"',
) {
  const fonts = "'PingFang SC','Noto Sans CJK SC','Microsoft YaHei',sans-serif"
  return `<text x="${x}" y="${y}" font-family="${fonts}" font-size="${size}" font-weight="700" fill="${fill}" ${rest}>${escape(words)}</text>`
}

/** A random generator seeded with the path, so that a picture never changes. */
export function dice(seed: string) {
  let state = 2166136261
  for (const letter of seed) state = Math.imul(state ^ letter.codePointAt(0)!, 16777619)
  const roll = () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
  return {
    roll,
    between: (from: number, to: number) => Math.round(from + roll() * (to - from)),
    pick: <T>(list: readonly T[]) => list[Math.floor(roll() * list.length)],
  }
}

export type Dice = ReturnType<typeof dice>
