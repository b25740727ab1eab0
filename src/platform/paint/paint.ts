/*
 * Turns a tree of boxes, texts, pictures and codes into an image data URL in two passes. `prepare`
 * walks the tree first, loading and measuring, because a box needs the sizes of its items to place
 * them. Then the canvas gets its size, and each box's `draw` hands absolute positions down to its
 * parts. All items share one pen, so each sets the font or colour it needs just before using it.
 */
import { encode } from 'uqr'
import type { Box, Code, Item, Picture, Text } from './layout'
import { breakLines } from './lines'

export type { Box, Code, Item, Picture, Text }

type Pen = CanvasRenderingContext2D

/** An item that has been measured and whose pictures have loaded. */
interface Ready {
  width: number
  height: number
  draw: (x: number, y: number) => void
}

/** Painting fails after this many milliseconds. */
const patience = 20_000
/** A code is drawn without the picture in its middle if that takes longer. */
const iconPatience = 3000

/** Paints a layout and returns it as a data URL. Rejects if any of its pictures can't be loaded. */
export async function paint(layout: Box, type: 'png' | 'jpg' = 'png') {
  let timer = 0
  const limit = new Promise<never>((_, reject) => {
    timer = window.setTimeout(() => reject(new Error('paint: took too long')), patience)
  })
  try {
    return await Promise.race([draw(layout, type), limit])
  } finally {
    clearTimeout(timer)
  }
}

async function draw(layout: Box, type: 'png' | 'jpg') {
  const canvas = document.createElement('canvas')
  const pen = canvas.getContext('2d')
  if (!pen) throw new Error('paint: no canvas')
  const { width, height, draw } = await prepare(pen, layout)
  // Setting the size clears a canvas and resets its pen, so this comes after all measuring and
  // before any drawing.
  canvas.width = width
  canvas.height = height
  if (type === 'jpg') {
    // JPEG has no transparency: transparent parts would turn black.
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, width, height)
  }
  draw(0, 0)
  return canvas.toDataURL(type === 'jpg' ? 'image/jpeg' : 'image/png', 1)
}

function prepare(pen: Pen, item: Item): Ready | Promise<Ready> {
  if ('picture' in item) return preparePicture(pen, item)
  if ('text' in item) return prepareText(pen, item)
  if ('code' in item) return prepareCode(pen, item)
  return prepareBox(pen, item)
}

async function prepareBox(pen: Pen, box: Box): Promise<Ready> {
  const { items, row, align, padding = 0, radius = 0, background } = box
  const parts = await Promise.all(items.map(item => prepare(pen, item)))
  // Items with `x` neither move their neighbours nor widen the box. `Promise.all` keeps the order,
  // so `parts[i]` belongs to `items[i]`.
  const inLine = parts.filter((_, i) => items[i].x === undefined)
  const [along, across] = row ? (['width', 'height'] as const) : (['height', 'width'] as const)
  // The 0 keeps a box without such items from getting a breadth of -Infinity.
  const breadth = Math.max(0, ...inLine.map(part => part[across]))
  const shift = align === 'end' ? 1 : align === 'middle' ? 0.5 : 0

  let end = padding
  // In a column with padding 10, items 20 and 30 high, the second with gap 5, start at 10 and 35.
  // `end` stops at 65, so the box is 75 high.
  const places = parts.map((part, i) => {
    const { x, y = 0, gap = 0 } = items[i]
    if (x !== undefined) return [x, y]
    const start = end + gap
    end = start + part[along]
    const aside = padding + (breadth - part[across]) * shift
    return row ? [start, aside] : [aside, start]
  })

  const size = { [along]: end + padding, [across]: breadth + 2 * padding }
  const { width = size.width, height = size.height } = box
  return {
    width,
    height,
    draw(x, y) {
      pen.save()
      frame(pen, x, y, width, height, radius)
      if (background) {
        pen.fillStyle = background
        pen.fill()
      }
      parts.forEach((part, i) => part.draw(x + places[i][0], y + places[i][1]))
      pen.restore()
    },
  }
}

/**
 * Clips what follows to a rounded rectangle, which stays the current path, so that a box can fill
 * it. Clips only ever narrow, so callers need `save` and `restore` around this.
 */
function frame(pen: Pen, x: number, y: number, width: number, height: number, radius: number) {
  pen.beginPath()
  pen.roundRect(x, y, width, height, radius)
  pen.clip()
}

function load(address: string) {
  return new Promise<HTMLImageElement>((resolve, reject) => {
    const image = new Image()
    // Without CORS the picture would taint the canvas, and `toDataURL` would throw.
    image.crossOrigin = 'anonymous'
    image.onload = () => resolve(image)
    image.onerror = () => reject(new Error('paint: no picture ' + address))
    image.src = address
  })
}

async function preparePicture(pen: Pen, { picture, width, height, radius = 0 }: Picture) {
  const image = await load(picture)
  // The larger scale covers both sides: a 400 by 200 picture in a 100 by 100 place is scaled by
  // 0.5 to 200 by 100, and loses 50 on the left and right.
  const scale = Math.max(width / image.width, height / image.height)
  const [fullWidth, fullHeight] = [image.width * scale, image.height * scale]
  return {
    width,
    height,
    draw(x: number, y: number) {
      pen.save()
      frame(pen, x, y, width, height, radius)
      const left = x + (width - fullWidth) / 2
      const top = y + (height - fullHeight) / 2
      pen.drawImage(image, left, top, fullWidth, fullHeight)
      pen.restore()
    },
  }
}

function prepareText(pen: Pen, item: Text): Ready {
  const { text, size, color = '#333', bold, struck, width, lines, shrinks } = item
  const font = `${bold ? 'bold ' : ''}${size}px ${getComputedStyle(document.body).fontFamily}`
  const widthOf = (line: string) => {
    pen.font = font
    return pen.measureText(line).width
  }
  if (shrinks && width && widthOf(text) > width) {
    // Size 30 that measures 300 in a width of 200 becomes size 20. Without `width` the second call
    // can't shrink again, nor wrap the line if it measures slightly too wide.
    return prepareText(pen, { ...item, size: (size * width) / widthOf(text), width: undefined })
  }
  const rows = breakLines(text, line => !width || widthOf(line) <= width, lines)
  // Two rows of size 20 are 27 + 20 = 47 high, as the last adds only its size.
  const step = size * 1.35
  return {
    width: width ?? widthOf(text),
    height: (rows.length - 1) * step + size,
    draw(x: number, y: number) {
      pen.font = font
      pen.fillStyle = color
      pen.textBaseline = 'top'
      rows.forEach((row, i) => pen.fillText(row, x, y + i * step))
      if (struck) pen.fillRect(x, y + size / 2, widthOf(text), size / 14)
    },
  }
}

function prepareIcon(pen: Pen, picture: string, size: number) {
  const tooLate = new Promise<undefined>(resolve => setTimeout(resolve, iconPatience))
  const icon = prepareBox(pen, {
    padding: size / 12,
    radius: size / 8,
    background: '#fff',
    items: [{ picture, width: size, height: size, radius: size / 12 }],
  })
  // A late or failed icon gives undefined, so it doesn't make the whole painting fail.
  return Promise.race([icon, tooLate]).catch(() => undefined)
}

async function prepareCode(pen: Pen, { code, width, icon }: Code) {
  // The icon hides some modules, which the higher error correction makes up for.
  const { data, size } = encode(code, { ecc: icon ? 'H' : 'M', border: 2 })
  // Rounding edges instead of module sizes leaves no gaps: 29 modules on a width of 100 have edges
  // at 0, 3, 7 and 10.
  const edge = (module: number) => Math.round((module * width) / size)
  const middle = icon && (await prepareIcon(pen, icon, width * 0.11))
  return {
    width,
    height: width,
    draw(x: number, y: number) {
      pen.fillStyle = '#fff'
      pen.fillRect(x, y, width, width)
      pen.fillStyle = '#000'
      data.forEach((line, row) =>
        line.forEach((dark, column) => {
          if (!dark) return
          const [left, top] = [edge(column), edge(row)]
          pen.fillRect(x + left, y + top, edge(column + 1) - left, edge(row + 1) - top)
        }),
      )
      if (middle) middle.draw(x + (width - middle.width) / 2, y + (width - middle.width) / 2)
    },
  }
}
