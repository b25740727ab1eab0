/*
 * Checks how `breakLines` wraps and shortens, counting graphemes instead of pixels, so that the
 * family emoji, made of several code points, takes one place.
 */
import { expect, it } from 'vitest'
import { breakLines } from './lines'

it.each([
  ['短', 3, 2, ['短']],
  ['一二三四五', 3, 2, ['一二三', '四五']],
  ['一二三四五六七', 3, 2, ['一二三', '四五…']],
  ['一二三四', 3, 1, ['一二…']],
  ['一二👨‍👩‍👧三', 3, 2, ['一二👨‍👩‍👧', '三']],
])('writes %s', (text, width, most, lines) => {
  const segmenter = new Intl.Segmenter()
  const fits = (line: string) => [...segmenter.segment(line)].length <= width
  expect(breakLines(text, fits, most)).toEqual(lines)
})
