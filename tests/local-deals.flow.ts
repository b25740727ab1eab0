/*
 * Drives the screen of local deals in a browser and reads back the requests that the operator
 * received. One group of tests measures the two-column wall of shops, then follows a search
 * through the requests it causes. The other two tests open the screen for a single shop, where
 * goods are listed instead, and with a configuration that fails to load.
 */
import { describe, expect, it } from 'vitest'
import { openScreen, type App } from './app'

const LIST = '/pagesLocalGroup/goods-list/goods-list'
const SHOPS = '/localGroup/shops'
const GOODS = '/localGroup/goods'

/**
 * Boils each request down to cate_id, page and keyword. An absent keyword joins as nothing, just
 * like an empty one, so page 2 of cate_id 1 without a search reads '1,2,'.
 */
const asked = async (app: App, path: string) =>
  (await app.asked(path)).map(({ cate_id, page, keyword }) => [cate_id, page, keyword].join())

describe('local deals by shop', () => {
  it('stand in two columns, of which the shorter one gets the next shop', async () => {
    const app = await openScreen(LIST)
    await app.sees('铜炉时光老火锅')
    await app.toEnd()
    const tiles = app.top('.wall > li')
    await expect.poll(() => tiles.count()).toBe(16)

    /** The widest gap between a tile and the shorter column above it. */
    const gap = () =>
      tiles.evaluateAll(rows => {
        // Keeps the bottom of the last tile for each left edge, which stands for a column. With
        // columns ending at 300 and 340, a next tile at 300 gives 0, while one at 340 gives 40.
        const bottoms = new Map<number, number>()
        const gaps = rows.map(row => {
          const { left, top, bottom } = row.getBoundingClientRect()
          const gap = bottoms.has(left) ? Math.abs(top - Math.min(...bottoms.values())) : 0
          bottoms.set(left, bottom)
          return gap
        })
        return Math.max(...gaps)
      })
    await expect.poll(gap).toBeLessThan(2)
  })

  it('are searched and narrowed, and open as deals', async () => {
    const app = await openScreen(LIST)
    await app.sees('铜炉时光老火锅')
    const field = app.page.getByPlaceholder('搜索商家')
    await field.fill('足')
    await app.toEnd()
    // What is typed but not searched for yet doesn't mix into the list.
    await expect.poll(() => asked(app, SHOPS)).toEqual(['1,1,', '1,2,'])

    // Three submits run in one go, before a reply can come; the list below expects a single
    // '1,1,足' from them.
    await field.evaluate(({ form }: HTMLInputElement) => {
      for (let tap = 0; tap < 3; tap++) form!.requestSubmit()
    })
    await expect.poll(() => app.top('.wall > li').count()).toBe(1)
    // The second press must neither undo nor repeat the choice: '8,1,足' is expected once.
    await app.press('足疗')
    await app.press('足疗')
    await app.press('清空')
    const searched = ['1,1,', '1,2,', '1,1,足', '8,1,足', '8,1,']
    await expect.poll(() => asked(app, SHOPS)).toEqual(searched)
    await app.press('老沈足道')
    await app.page.waitForURL(/shop_id=2109&scene=localGroup/)
  })
})

it('local deals of one shop are goods, whatever the operator prefers', async () => {
  const app = await openScreen(LIST + '?shop_id=1503')
  await app.page.getByPlaceholder('搜索商品').waitFor()
  await app.sees('工作日单人午餐')
  expect(await app.top('.deal-card').count()).toBe(2)
  expect((await app.asked(GOODS)).map(({ shop_id }) => shop_id)).toEqual(['1503'])
  await app.press('双人烤肉套餐')
  await app.page.waitForURL(/shop\/goods\?good_id=15030004/)
})

it('a campaign that does not load can be tried again', async () => {
  const control = {
    force: { path: '/localGroup/config', reply: { status: 1, data: 'x' }, times: 2 },
  }
  const app = await openScreen(LIST, { control })
  await app.answer('取消')
  await app.tap('重试')
  await app.sees('铜炉时光老火锅')
})
