/*
 * Checks how chat content is read from the server and turned into sizes and texts for the screen.
 */
import { expect, it } from 'vitest'
import { clipLength, fitPicture, readMessage, relativeTime } from './content'

// At 1000 × 500 the ratio is 2, so the height is 175 / 2 = 87.5. An undefined width gives no
// usable ratio and fills the square.
it.each([
  [1000, 500, 175, 87.5],
  [500, 1000, 87.5, 175],
  [100, 100, 100, 100],
  [undefined, 0, 175, 175],
])('fits a picture of %s × %s into a square', (w, h, width, height) => {
  const picture = { url: '/a.png', w, h } as Parameters<typeof fitPicture>[0]
  expect(fitPicture(picture, 175)).toEqual({ url: '/a.png', w: width, h: height })
})

it.each([
  [0.5, '00:00'],
  [65.9, '01:05'],
  [600, '10:00'],
])('writes the length of a clip of %s seconds', (seconds, length) => {
  expect(clipLength(seconds)).toBe(length)
})

const now = Date.UTC(2026, 11, 26, 4) / 1000
const day = 86_400

// 120 days are exactly four months of 30 days and still count as months; one day more gives the
// date.
it.each([
  [-1, '不久前'],
  [59, '刚刚'],
  [61, '1分钟前'],
  [2 * 3600 - 1, '1小时前'],
  [8 * day, '1周前'],
  [120 * day, '4月前'],
  [121 * day, '2026年08月27日'],
  [NaN, ''],
])('tells the age of a message written %s seconds ago', (age, text) => {
  expect(relativeTime(String(now - age), now)).toBe(text)
})

it('reads only what the app can show', () => {
  const read = (messageType: unknown, content: unknown) =>
    readMessage({ id: 1, uid: 2, messageType, content })?.content
  // Text is made a string, while media without an address is dropped.
  expect(read('text', 5)).toBe('5')
  expect(read('voice', '{"url":"/a.mp3"}')).toEqual({ url: '/a.mp3' })
  expect([read('img', null), read('voice', {}), read('video', 'x')]).toEqual([
    undefined,
    undefined,
    undefined,
  ])
  expect(readMessage(null)).toBeUndefined()
})
