/*
 * Drives the goods search of a shop in a browser and checks what it lists, what it asks the server
 * and how it recovers. Each test puts its own screen into the shared `app`, which the helpers read
 * when they are called, so a test has to open a screen before it uses them. `search` types and
 * submits, `titles` reads the cards shown, and `words` reads the terms of the requests recorded
 * for `path`. Comparing the last two tells whether a list belongs to the word that is wanted now.
 */
import { expect, it } from 'vitest'
import { openScreen, openStarted, type App, type Visit } from './app'

let app: App

const path = '/home/searchShopGood'

async function open(shop = 1001, visit?: Visit) {
  app = await openScreen(`/pages/shop/search-goods?shop_id=${shop}`, visit)
  await box().waitFor()
}

const box = () => app.top('input')
const card = (title: string) => app.top('.goods-card').filter({ hasText: title })
const titles = () => app.top('.goods-card h3').allTextContents()
const words = async () => (await app.asked(path)).map(({ k }) => k)
const notice = () => app.page.getByText('搜索中...')

/**
 * `fill` replaces the old text, so a second search does not add to the first.
 */
async function search(word: string) {
  await box().fill(word)
  await box().press('Enter')
}

/**
 * Waits until the goods screen is gone, as locators of the top screen could otherwise still meet
 * the one that is leaving.
 */
async function leaveGoods() {
  await app.page.goBack()
  await app.top('.goods-pictures').waitFor({ state: 'detached' })
}

it('sells what it finds, and is the same on the way back from the goods', async () => {
  app = await openScreen('/pages/shop/shop?shop_id=1701', { signedIn: true })
  await app.top('.shop-tabs .search').click()
  await expect.poll(() => box().evaluate(box => box === document.activeElement)).toBe(true)

  await search('')
  await expect.poll(titles).toHaveLength(10)
  await card('单人炸鸡桶').getByText('去秒杀').click()
  await expect.poll(app.route).toMatch(/goods\?vfrom=shop-search&good_id=\d+&seckill_id=1$/)
  await leaveGoods()

  const scroller = app.top('.page')
  const end = app.top('p').getByText('没有更多了')
  // Each attempt scrolls to the end anew, because goods that load push the end further down.
  await expect.poll(() => app.toEnd().then(() => end.count())).toBe(1)
  await card('葱油饼').getByLabel('增加').click()
  await expect.poll(() => card('葱油饼').locator('output').innerText()).toBe('1')
  const [rows, place] = [await titles(), await scroller.evaluate(({ scrollTop }) => scrollTop)]
  expect(rows.length).toBeGreaterThan(20)

  // One more is added on the goods screen, so the 2 on the card shows a shared cart, while equal
  // rows and scroll position show that the list was kept.
  await card('葱油饼').locator('h3').click()
  await app.top('.cards').getByLabel('增加').click()
  await leaveGoods()
  await expect.poll(() => card('葱油饼').locator('output').innerText()).toBe('2')
  expect(await titles()).toEqual(rows)
  expect(await scroller.evaluate(({ scrollTop }) => scrollTop)).toBe(place)
})

it('leads to the shelf that an order still needs something from', async () => {
  await open(1005, { signedIn: true })
  await search('一人食')
  await card('一人食荤素拼').getByLabel('增加').click()
  await app.top('.cart-bar .go').click()
  await app.top('.category-rail .now').getByText('汤底必选').waitFor()
})

it('lists the goods of the last word, whichever reply comes last', async () => {
  await open()
  const release = await app.hold(path)
  await search('牛')
  // 牛 must be the request that is held before 小面 goes out; otherwise its reply would not be the
  // late one.
  await expect.poll(words).toEqual(['牛'])
  await search('小面')
  await expect.poll(titles).toEqual(['重庆小面'])
  release()
  // The late reply needs time to arrive, or the next check would pass before it could do harm.
  await app.settled()
  expect(await titles()).toEqual(['重庆小面'])
  await notice().waitFor({ state: 'detached' })
})

it('lists only what the last word has found, though goods came twice under the first', async () => {
  await open()
  for (const found of ['面粥面', '饭面茶']) {
    // Ids come from the characters, so 面粥面 has two goods with the same id and title. The next
    // list, 饭面茶, has that id once, and no row of the first may stay beside it.
    const data = [...found].map(title => ({ id: title.charCodeAt(0), title, price: 9 }))
    await app.control({ force: { path, reply: { status: 1, msg: '', data } } })
    await search(found)
    await expect.poll(titles).toEqual([...found])
  }
})

it('drops a search that is cleared, be it waiting or under way', async () => {
  await open()
  await box().fill('小面')
  // Submitting and clearing in one call leaves the page no time between them, so the search is
  // still waiting. That 牛 is the only word recorded later proves that 小面 was never sent.
  await app.top('form').evaluate((form: HTMLFormElement) => {
    form.requestSubmit()
    form.querySelector<HTMLElement>('[aria-label=清空]')!.click()
  })
  const release = await app.hold(path)
  await search('牛')
  await notice().waitFor()
  await expect.poll(words).toEqual(['牛'])

  await app.top('[aria-label=清空]').click()
  await notice().waitFor({ state: 'detached' })
  release()
  await app.settled()
  // The reply that was let go after clearing may bring neither goods nor the picture for an empty
  // result.
  expect(await titles()).toEqual([])
  expect(await app.top('.no-data').count()).toBe(0)
})

it('searches for any text, and says when nothing is found', async () => {
  await open()
  const odd = ['100%', 'a&b=c', '#+?/\\', '"\'<b>', '  ', '面'.repeat(100)]
  for (const [index, word] of odd.entries()) {
    await search(word)
    // The message may still stand from the word before, so the count of requests shows that this
    // word has been asked for.
    await expect.poll(words).toHaveLength(index + 1)
    await app.sees('搜索不到该商品')
  }
  expect(await words()).toEqual(odd)
})

it('keeps nothing of an earlier word when a search fails, and can try again', async () => {
  await open()
  await search('小面')
  await expect.poll(titles).toEqual(['重庆小面'])
  // Two failures are needed, as the first is followed by a silent second attempt. 重试 then meets
  // the real reply.
  await app.control({ force: { path, http: 500, times: 2 } })
  await search('牛腩')
  await app.confirm('服务器开小差了', '取消')
  expect(await titles()).toEqual([])
  await app.press('重试')
  await expect.poll(titles).toEqual(['番茄牛腩面'])
})

it.each([
  [1001, 1],
  [1301, 0],
])('finds goods before it knows shop %i, and then sells only what is sold', async (shop, carts) => {
  const shopPath = '/home/getShopInfo'
  app = await openStarted()
  // Held before the screen opens, so that goods arrive while the shop is unknown; until then no
  // card may offer a button.
  const release = await app.hold(shopPath)
  await app.go(`/pages/shop/search-goods?shop_id=${shop}`)
  await search('')
  await expect.poll(titles).not.toEqual([])
  expect(await app.top('.goods-card .foot button').count()).toBe(0)

  release()
  await app.settled()
  expect(await app.top('.cart-bar').count()).toBe(carts)
  expect((await app.top('.goods-card .foot button').count()) > 0).toBe(carts > 0)
})
