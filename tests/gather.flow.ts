/*
 * Checks the list of gather discounts, both for a customer who has signed in and for one who has
 * not. The first flow reads the categories requested to see which choices took effect; the second
 * expects no request at all.
 */
import { expect, it } from 'vitest'
import { openScreen, type App } from './app'

const LIST = '/pagesGather/list/list'
const GOODS = '/gatherDiscount/goods'

const categories = async (app: App) => (await app.asked(GOODS)).map(({ cate_id }) => cate_id)

async function pull(app: App) {
  // The finger moves by 20 pixels and then to 300 in all, so the pull is dragged in steps before
  // it is let go.
  const finger = (clientY: number) => ({ touches: [{ identifier: 0, clientX: 180, clientY }] })
  const track = app.top('.van-pull-refresh__track')
  await track.dispatchEvent('touchstart', finger(300))
  await track.dispatchEvent('touchmove', finger(320))
  await track.dispatchEvent('touchmove', finger(600))
  await track.dispatchEvent('touchend')
}

it('gather discounts are listed by category, and open as such even when they are over', async () => {
  const app = await openScreen(LIST, { signedIn: true })
  await app.sees('农家小炒肉盖饭')
  await app.tap('全部')
  await app.press('全部分类')
  await app.press('水果生鲜')
  await app.sees('阳山水蜜桃礼盒')
  await app.shown('.screen.top .band').toBe('已售罄,已过期,已下架')

  const release = await app.hold('/gatherDiscount/cates')
  await pull(app)
  await app.sees('加载中...')
  // A choice made now would be undone.
  await app.top('.category-bar button').first().tap({ force: true })
  release()
  await app.sees('农家小炒肉盖饭')
  // Opening, choosing fruit and pulling make three requests. A fourth would mean that the tap
  // during the pull had counted.
  expect(await categories(app)).toEqual(['100', '7', '100'])

  await app.press('水果生鲜')
  await app.press('阳山水蜜桃礼盒')
  await app.page.waitForURL(/good_id=22010004&is_gether=1/)
})

it('gather discounts are for customers who have signed in', async () => {
  const app = await openScreen(LIST)
  await app.confirm('当前未登录', '登录')
  await app.page.waitForURL(/pagesLogin/)
  await app.page.goBack()
  await app.tap('重试')
  await app.confirm('当前未登录', '取消')
  await app.page.waitForURL(/pages\/index\/index/)
  expect(await app.asked(GOODS)).toEqual([])
})
