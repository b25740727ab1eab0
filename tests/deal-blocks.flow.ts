/*
 * Clicks through the deal blocks of a home that is laid out by a forced reply, and checks the
 * route behind each title, picture and button. A table pairs a block's position and one of its
 * parts with the expected route, and after each click the test returns to the home before it takes
 * the next.
 */
import { expect, it } from 'vitest'
import { openApp } from './app'

/**
 * The same goods carry a group, a gather and a flash price at once, so a difference in route comes
 * from the block and not from its goods.
 */
const goods = {
  id: 17010008,
  title: '炸鸡桶',
  image: '/goods/fried-chicken.png',
  price: 9,
  groupon: { price: 5 },
  gather_discount: { price: 5, status: 1 },
  seckill: { price: 5, seckill_id: 1 },
}
/** Goods that are gone leave a gap in their list. */
const block = (component: string, type: number) => ({
  component,
  value: { type, title: component + type, list: [null, goods] },
})

it('leads from each deal to its goods, and from each block to all of its deals', async () => {
  const components = [
    block('group', 2),
    block('group', 3),
    block('bargain', 2),
    block('gather', 1),
    block('seckill', 1),
    block('seckill', 2),
    block('localGroup', 0),
  ]
  const reply = { status: 1, msg: '', data: { order: { components } } }
  const app = await openApp('', { control: { force: { path: '/user/getDiyInfo', reply } } })
  const one = '/pages/shop/goods?good_id=17010008'
  const home = '/pages/index/index'

  for (const [at, part, route] of [
    [0, '.title', home],
    [0, '.picture-frame', one + '&vfrom=order-discount'],
    [0, 'header button', '/pagesGroup/group-list/group-list'],
    [1, '.title', one + '&vfrom=order-discount'],
    [2, '.title', one],
    [2, 'header button', '/pagesBargain/bargain-goods-list'],
    [3, '.title', one + '&is_gether=1'],
    [3, 'header button', '/pagesGather/list/list'],
    [4, '.title', one + '&seckill_id=1'],
    [4, '.panel button', '/pagesSeckill/seckill-list/seckill-list'],
    [5, '.title', one + '&seckill_id=1'],
    [5, 'header h2', '/pagesSeckill/seckill-list/seckill-list'],
    [6, '.title', one],
    [6, 'header h2', '/pagesLocalGroup/goods-list/goods-list'],
    [6, 'header button', '/pagesLocalGroup/goods-list/goods-list'],
  ] as const) {
    // `at` counts from 0 in the order of `components`: 4 is the first flash sale block, 5 the
    // second. The layout and the table have to change together.
    await app.top('.deal-block').nth(at).locator(part).click()
    await expect.poll(app.route, { message: `${part} of block ${at}` }).toBe(route)
    // The title of the first block leads nowhere. A step back from there would leave the home
    // itself.
    if (route === home) continue
    // One step back is enough: a tap never counts for the goods and for the block around them.
    await app.page.goBack()
    await expect.poll(app.route).toBe(home)
    await app.top('.deal-block').first().waitFor()
  }
})
