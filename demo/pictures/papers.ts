/*
 * Draws a shop's licence from a picture name that holds the kind and the shop. The kind selects a
 * title and two rows of wording, the dice give the number, and the seal is painted last, over the
 * paper.
 */
import { circle, glyph, rect, svg, text, type Dice } from './svg'

const INK = '#4a3a2c'
const GOLD = '#c79a4b'
const RED = '#c8322b'

/**
 * With the shop's name and the term added, two rows make four lines, at 246 to 384. A third row
 * would push the last to 430, near the frame at 454.
 */
const papers = {
  business: {
    title: '营业执照',
    rows: ['类　　型　个体工商户', '经营范围　餐饮服务；食品销售'],
  },
  food: {
    title: '食品经营许可证',
    rows: ['主体业态　餐饮服务经营者', '许可项目　热食、冷食类制售'],
  },
}

/** Fine waves, as on paper that is hard to copy. */
const waves = Array.from(
  { length: 13 },
  (_, i) => `<path d="M40 ${72 + i * 30}q40-24 80 0t80 0 80 0 80 0 80 0 80 0 80 0"/>`,
).join('')

const seal = (x: number, y: number) =>
  `<g opacity=".86" transform="rotate(-8 ${x} ${y})">${circle(x, y, 50, 'none', `stroke="${RED}" stroke-width="4"`)}` +
  glyph('star-fill', x, y - 8, 40, RED) +
  `${text('云澜市场监管', x, y + 27, 11, RED)}</g>`

/** A shop's licence. The picture's name gives its kind and the shop: "food-老城面馆". */
export function paper(name: string, dice: Dice): string {
  // The first hyphen ends the kind, and later ones stay in the shop's name. A name that doesn't
  // fit is taken whole as the shop, on a business licence.
  const [, kind, shop] = /^(\w+)-(.*)$/.exec(name) ?? ['', '', name]
  const { title, rows } = papers[kind as keyof typeof papers] ?? papers.business
  const number = Array.from({ length: 14 }, () => dice.between(0, 9)).join('')
  const lines = [`名　　称　${shop}`, ...rows, '有效期至　长期']
  return svg(
    640,
    480,
    rect(0, 0, 640, 480, '#fdf6e6') +
      `<g fill="none" stroke="${GOLD}">${rect(16, 16, 608, 448, 'none', 6)}<g stroke-width="6">${rect(26, 26, 588, 428, 'none', 4)}</g><g opacity=".16">${waves}</g></g>` +
      circle(320, 76, 30, RED) +
      glyph('star-fill', 320, 74, 38, '#ffd873') +
      text(title, 320, 162, 46, INK, 'text-anchor="middle" letter-spacing="6"') +
      text(`编号 YL${number}`, 320, 194, 16, '#9a8468') +
      lines.map((line, i) => text(line, 84, 246 + i * 46, 23, INK, '')).join('') +
      seal(520, 388),
  )
}
