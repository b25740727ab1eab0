/*
 * Decodes a JPEG and cuts model input out of it. Both models in read.ts are fed through sample,
 * which blends neighbouring pixels.
 */
import jpeg from 'jpeg-js'

/** A picture as RGBA pixels. */
export interface Picture {
  width: number
  height: number
  /**
   * Four bytes per pixel, row after row.
   */
  data: Uint8Array
}

/**
 * Values may be fractions or lie outside the picture, since widened boxes reach past its edges.
 */
export interface Box {
  x: number
  y: number
  width: number
  height: number
}

/** The app always sends cropped pictures as JPEG. */
export const decode = (file: Uint8Array): Picture => jpeg.decode(file, { useTArray: true })

/** Resizes part of a picture into model input: one plane per colour, normalised around zero. */
export function sample(
  { width, height, data }: Picture,
  box: Box,
  size: { width: number; height: number },
  middle: number[],
  spread: number[],
) {
  const count = size.width * size.height
  const values = new Float32Array(3 * count)
  // Clamps to the last valid index, so a box beyond the edge repeats the border pixels.
  const inside = (value: number, limit: number) => Math.min(Math.max(value, 0), limit - 1)

  for (let at = 0; at < count; at++) {
    // The halves align pixel centres: shrinking 100 columns to 50 puts the first sample at 0.5,
    // midway between columns 0 and 1.
    const x = inside(box.x + (((at % size.width) + 0.5) * box.width) / size.width - 0.5, width)
    const row = Math.floor(at / size.width)
    const y = inside(box.y + ((row + 0.5) * box.height) / size.height - 0.5, height)
    const [left, top] = [Math.floor(x), Math.floor(y)]
    const [right, bottom] = [inside(left + 1, width), inside(top + 1, height)]
    const [toRight, toBottom] = [x - left, y - top]

    for (let colour = 0; colour < 3; colour++) {
      // Steps of four skip alpha, which is never read.
      const value = (column: number, line: number) => data[(line * width + column) * 4 + colour]
      const above = value(left, top) * (1 - toRight) + value(right, top) * toRight
      const below = value(left, bottom) * (1 - toRight) + value(right, bottom) * toRight
      const mixed = above * (1 - toBottom) + below * toBottom
      values[colour * count + at] = (mixed / 255 - middle[colour]) / spread[colour]
    }
  }
  return values
}
