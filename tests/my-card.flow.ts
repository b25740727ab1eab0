/*
 * Checks the customer's card, whose picture is a code holding an invitation link. The drawn image
 * is read back from its pixels and compared, square by square, with a code encoded from the
 * expected link. The tests with and without a profile picture in the middle rest on that
 * comparison; the last one saves the image, first with a failure and then with success.
 */
import { readFileSync } from 'node:fs'
import type { Locator } from 'playwright-core'
import { encode } from 'uqr'
import { expect, it } from 'vitest'
import { openScreen, type App } from './app'

let app: App

const card = '/pages/user/myCard/myCard'
const code = () => app.page.getByAltText('二维码')
const link = () =>
  app.url + '/rule/buyer/a5201?auth_id=yunlan5201&zone_id=101&market_invite_uid=20001&is_share=true'

/** The squares of a drawn code, row by row, as a phone's camera sees them: dark or light. */
const scan = (drawn: Locator, size: number) =>
  drawn.evaluate((image: HTMLImageElement, size) => {
    const canvas = document.createElement('canvas')
    const pen = canvas.getContext('2d')!
    const side = (canvas.width = canvas.height = image.naturalWidth)
    pen.drawImage(image, 0, 0)
    const { data } = pen.getImageData(0, 0, side, side)
    // The image data has four bytes per pixel, row after row; the `+ 1` takes the green one, and
    // less than 128 counts as dark.
    const isDark = (x: number, y: number) =>
      data[4 * (Math.floor(y) * side + Math.floor(x)) + 1] < 128
    // Samples the centre of each square, away from its edges: 4 squares on 400 pixels are read at
    // 50, 150, 250 and 350.
    const steps = Array.from({ length: size }, (_, step) => ((step + 0.5) * side) / size)
    return steps.map(y => steps.map(x => isDark(x, y)))
  }, size)

/**
 * Reads a drawn code: each square must be that of the text's own code. Only a few in the middle may
 * be hidden, which a phone makes up for. Gives their number.
 */
async function hiddenSquares(drawn: Locator, text: string, ecc: 'M' | 'H') {
  // The border of 2 must be the one the card draws with, or the two grids would be shifted against
  // each other.
  const { data, size } = encode(text, { ecc, border: 2 })
  const seen = await scan(drawn, size)
  const wrong = data.flatMap((row, y) =>
    row.flatMap((dark, x) => (dark === seen[y][x] ? [] : [[x, y]])),
  )
  // With a size of 60, places above 25 and below 35 count as the middle, in both directions.
  const isInMiddle = (place: number) => Math.abs(place - size / 2) < size / 12
  expect(wrong.filter(square => !square.every(isInMiddle))).toEqual([])
  return wrong.length
}

it('holds a code that brings a new phone into the zone and names who invited it', async () => {
  app = await openScreen(card, { signedIn: true })
  await app.sees('云小澜')
  await app.settled()
  await code().waitFor()
  expect(await hiddenSquares(code(), link(), 'H')).toBeGreaterThan(0)

  // An empty storage makes this a new phone, so what is stored afterwards comes from the link.
  await app.page.evaluate(() => localStorage.clear())
  await app.page.goto(link())
  await app.sees('云澜老城')
  expect(await app.stored('market_invite_uid')).toBe('20001')
})

it.each([
  ['has no picture', '', 'M'],
  ['has one that can’t be loaded', 'http://localhost:9/avatar.png', 'H'],
] as const)('draws the whole code of a customer who %s', async (_, avatar_url, ecc) => {
  const control = { set: { 'users.20001.avatar_url': avatar_url } }
  app = await openScreen(card, { signedIn: true, control })
  await app.settled()
  await code().waitFor()
  expect(await hiddenSquares(code(), link(), ecc)).toBe(0)
})

it('saves the code, and tells when that fails', async () => {
  app = await openScreen(card, { signedIn: true })
  await app.settled()
  await code().waitFor()
  await app.page.evaluate(() => {
    const { createObjectURL } = URL
    // Puts the real function back before it throws, so just the first saving fails and the second
    // works.
    URL.createObjectURL = () => {
      URL.createObjectURL = createObjectURL
      throw new Error('no room')
    }
  })
  await app.press('保存图片')
  await app.sees('图片保存失败')

  const download = app.page.waitForEvent('download')
  await app.press('保存图片')
  await app.sees('图片保存成功')
  const saved = readFileSync(await (await download).path()).toString('base64')
  expect(await code().getAttribute('src')).toBe(`data:image/png;base64,${saved}`)
})
