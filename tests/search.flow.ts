/*
 * Drives the search screen and compares what it lists with the requests it sent and the words it
 * stored. Each test opens its own screen into the shared `app`, which `search`, `titles`, `lastOf`
 * and `words` read, so `open` has to come first. Results and requests follow an action after a
 * while, so they are mostly polled; a single read comes after something that proves the screen is
 * ready. Held and forced replies bring about the late, refused and missing answers.
 */
import { expect, it } from 'vitest'
import { onAnyServer } from './any-server'
import { openScreen, type App, type Visit } from './app'

let app: App
const goodsPath = '/home/searchGoods'
const shopsPath = '/home/searchShops2'

/** A search that begins with goods. */
async function open(keyword = '', { stored, control }: Visit = {}) {
  // Encoding keeps the whole word in one parameter: `a&b#c` would otherwise end at the `&`, and
  // the part after `#` would be cut off as well.
  const query = keyword ? '?keyword=' + encodeURIComponent(keyword) : '?shop_id=0'
  // The spreads are shallow. A visit with only `force` keeps the goods-first setting, but one with
  // its own `set` or `settings` replaces that object whole.
  app = await openScreen('/pages/shop/search' + query, {
    stored: { settings: { search_priority: 'goods' }, ...stored },
    control: { set: { 'settings.search_priority': 'goods' }, ...control },
  })
}

async function search(word: string) {
  await app.top('input').fill(word)
  await app.page.keyboard.press('Enter')
}

const titles = () => app.top('article .title').allInnerTexts()
/**
 * Gives undefined as long as nothing was asked, which a polled `toMatchObject` takes as a failed
 * try and repeats.
 */
const lastOf = async (path: string) => (await app.asked(path)).at(-1)
/**
 * A cleared history is an empty string, which `JSON.parse` would refuse, so it counts as an empty
 * list.
 */
const words = async () => JSON.parse((await app.stored('historyhSearchWords')) || '[]')

onAnyServer('finds goods and shops, in an order of its own for each', async () => {
  await open()
  await app.tap('臭豆腐')
  await app.sees('代购商品')
  await search('牛肉')
  await expect.poll(titles).toContain('红烧牛肉面')

  await app.tap('价格排序')
  // The first character of a price is cut off to leave a number. Prices of 3, 3 and 5 pass, while
  // 3, 5 and 4 fail at the last. At least two are needed, since `every` is true of an empty list,
  // as there may be between two replies.
  const cheapestFirst = async () => {
    const prices = await app.top('article .money').allInnerTexts()
    const sums = prices.map(price => Number(price.slice(1)))
    return sums.length > 1 && sums.every((sum, index) => !index || sum >= sums[index - 1])
  }
  await expect.poll(cheapestFirst).toBe(true)
  await app.top('article .goods').first().click()
  await app.page.waitForURL(/shop\/goods\?vfrom=shop-search/)
  await app.page.goBack()
  // The order is read only once after this, so the wait for a single `.page` has to come before
  // it.
  await expect.poll(() => app.top('.page').count()).toBe(1)
  expect(await cheapestFirst()).toBe(true)
  await app.toEnd()
  await expect.poll(() => lastOf(goodsPath)).toMatchObject({ page: '2', title: '牛肉' })

  await app.page.getByRole('tab', { name: '店铺' }).click()
  await app.sees('老城牛肉面馆')
  await app.tap('离我最近')
  await expect
    .poll(() => lastOf(shopsPath))
    .toMatchObject({ name: '牛肉', _sort_by: 'status asc,_geo_distance asc' })
  // The latest word stands first, and 牛肉 stands there once although both goods and shops were
  // searched for it.
  expect(await words()).toEqual(['牛肉', '臭豆腐'])

  await search('没有这样的店')
  await app.sees('可在上方切换类型搜索商品/店铺')
  // Held before the search begins, so that the state in between lasts long enough to be looked at.
  const release = await app.hold(shopsPath)
  await search('奶茶')
  await app.sees('搜索中...')
  expect(await app.top('.category-rail').count()).toBe(0)
  release()
  await app.top('article').first().waitFor()
})

it('shows what the last word has found, whichever reply comes last', async () => {
  await open()
  const releaseFirst = await app.hold(goodsPath)
  await search('奶茶')
  // The hold takes one request. 奶茶 must have been sent before the next search starts, or 牛肉 could
  // be the one that is held.
  await expect.poll(() => lastOf(goodsPath)).toMatchObject({ title: '奶茶' })
  await search('牛肉')
  await expect.poll(titles).toContain('红烧牛肉面')
  const found = await titles()
  releaseFirst()
  // Without this wait the titles would be compared before the late reply had a chance to replace
  // them.
  await app.settled()
  expect(await titles()).toEqual(found)

  // The same for a second page: the held goods of 牛肉 must not be added to the single result of the
  // next word.
  const releasePage = await app.hold(goodsPath)
  await app.toEnd()
  await expect.poll(() => lastOf(goodsPath)).toMatchObject({ page: '2' })
  await search('臭豆腐')
  await expect.poll(titles).toEqual(['臭豆腐'])
  releasePage()
  await app.settled()
  expect(await titles()).toEqual(['臭豆腐'])

  // And across the tabs: goods sorted anew arrive when the shops are already shown.
  const releaseTab = await app.hold(goodsPath)
  await app.tap('销量优先')
  await app.page.getByRole('tab', { name: '店铺' }).click()
  await app.sees('长桥夜市')
  releaseTab()
  await app.settled()
  expect(await app.top('article h3').allInnerTexts()).toEqual(['长桥夜市（跑腿代购）'])
})

it('goes on with the word of the results, not with what is being typed', async () => {
  await open('牛肉')
  await expect.poll(titles).toContain('红烧牛肉面')
  // Filled in without Enter, so the field and the results now have different words.
  await app.top('input').fill('奶茶')
  await app.toEnd()
  await expect.poll(() => lastOf(goodsPath)).toMatchObject({ page: '2', title: '牛肉' })
})

// `%41` would become `A` if it were decoded twice, the spaces would be lost by trimming, and the
// hundred characters test the width.
it.each(['100% %41&a=b#c', ' 面 ', '长'.repeat(100)])('searches for %s as it is', async word => {
  // The stored history is cut off in the middle of its JSON. The search has to work all the same
  // and leave a list with just the new word.
  await open(word, { stored: { historyhSearchWords: '["面' } })
  await expect.poll(() => lastOf(goodsPath)).toMatchObject({ title: word })
  expect(await app.top('input').inputValue()).toBe(word)
  await expect.poll(words).toEqual([word])

  // Changing only the hash goes to the empty search without loading the document again.
  await app.page.evaluate(() => (location.hash = '/pages/shop/search?shop_id=0'))
  await app.sees('历史搜索')
  // This is how far the page could be moved sideways; the long word in the history must not widen
  // it.
  const wide = await app.top('.page').evaluate(page => page.scrollWidth - page.clientWidth)
  expect(wide).toBe(0)
  await app.top('.words button').first().click()
  await expect.poll(() => app.top('input').inputValue()).toBe(word)
})

it('asks for a word, keeps the results without one, and closes from an empty field', async () => {
  await open('', { stored: { historyhSearchWords: '["粥","面"]' } })
  await search('   ')
  await app.sees('请输入关键字')
  // Read once the message is there, so an empty list means that the blank word was turned away,
  // not that its request is still to come.
  expect(await app.asked(goodsPath)).toEqual([])
  await app.tap('清空')
  await app.confirm('确定要清空历史搜索吗？')
  await expect.poll(() => app.stored('historyhSearchWords')).toBe('')
  expect(await app.page.getByText('历史搜索').count()).toBe(0)

  await search('牛肉')
  await expect.poll(titles).toContain('红烧牛肉面')
  await app.top('[aria-label=清空]').click()
  await app.page.getByRole('tab', { name: '店铺' }).click()
  await app.sees('请输入关键字')
  expect(await titles()).toContain('红烧牛肉面')
  await app.top('[aria-label=关闭]').click()
  await app.page.waitForURL(/pages\/index/)
})

it('tells of a refused page, and goes on after a new search only', async () => {
  await open('面')
  await expect.poll(titles).toHaveLength(10)
  await app.control({ force: { path: goodsPath, reply: { status: 0, msg: '稍后再试' }, times: 2 } })
  await app.toEnd()
  await app.confirm('稍后再试')
  await app.noDialog()
  // Counted after the refusal has been told. Going up and down again must add nothing to it.
  const asked = (await app.asked(goodsPath)).length
  // From the top, the next `toEnd` is a real scroll again and could set off a request.
  await app.top('.page').evaluate(page => page.scrollTo(0, 0))
  await app.settled()
  await app.toEnd()
  await app.settled()
  expect(await app.asked(goodsPath)).toHaveLength(asked)
  expect(await titles()).toHaveLength(10)

  // The same word is enough: a new search lifts the stop, and the list grows past its first ten
  // again.
  await search('面')
  await expect.poll(titles).toHaveLength(10)
  await app.toEnd()
  await expect.poll(async () => (await titles()).length).toBeGreaterThan(10)
})

it('can repeat a first search that got no answer', async () => {
  await open()
  await app.shortenWaits()
  await app.control({ force: { path: goodsPath, never: true } })
  await search('臭豆腐')
  await app.tap('重试')
  await expect.poll(titles).toEqual(['臭豆腐'])
})

it('searches although the popular words fail', async () => {
  await open('臭豆腐', { control: { force: { path: '/home/getHotKeywords', never: true } } })
  await expect.poll(titles).toEqual(['臭豆腐'])
})
