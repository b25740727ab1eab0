// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { goto } from '@/common/fun/navigation'
import { isJumpPages } from '@/common/mixin'
import { notice } from '@/platform/dialog/dialog'
import type { Item } from '@/platform/paint/paint'
import { screenKey } from '@/platform/stack/hooks'
import type { Screen } from '@/platform/stack/stack'
import { saveData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import { createPoster, goodMiniappShare, type SharedGoods } from './good-pictures'
import GoodPoster from './good-poster.vue'

/**
 * Hoisted, because the mock factories below are moved above the imports and one of them refers to
 * this function.
 */
const paint = vi.hoisted(() => vi.fn())
vi.mock('@/platform/paint/once', () => ({ paintOnce: () => paint }))
// Only `goto` is replaced; the rest of the navigation module stays real.
vi.mock('@/common/fun/navigation', async load => ({ ...(await load<object>()), goto: vi.fn() }))

const noodles: SharedGoods = {
  id: 5,
  title: '牛肉面',
  image: '/noodles.jpg',
  price: '16.8',
  uniDumpPrice: 12.5,
  unit: '份',
  total_sales: 356,
  shop: { name: '面馆' },
}

beforeEach(() => {
  // Clears the recorded calls, so that each test counts from zero. It doesn't restore
  // implementations, which is why the next line sets the default again.
  vi.clearAllMocks()
  // The "picture" is the layout itself as text, so a test can look in the image source for what
  // was painted.
  paint.mockImplementation(async layout => `data:${JSON.stringify(layout)}`)
  saveData('agency', { uid: 77 })
})

/** All that a layout shows, in its order. */
const shown = (item: Item): string[] => {
  // Nested boxes are flattened depth first, so rows appear in place among their neighbours.
  if ('items' in item) return item.items.flatMap(shown)
  return ['text' in item ? item.text : 'code' in item ? item.code : item.picture]
}

it.each([
  [{}, ['¥12.5', '¥16.8', '/份']],
  [{ uniDumpPrice: 16.8 }, ['¥16.8', '/份']],
  [{ uniDumpPrice: '16.80', unit: undefined }, ['¥16.80']],
])('puts the prices of %o on the poster', (differs, prices) => {
  // Cuts off the picture and title in front and the shop's name and code at the end. What remains
  // is just the price row, whatever its length.
  expect(shown(createPoster({ ...noodles, ...differs })).slice(2, -2)).toEqual(prices)
})

it('puts a code on the poster that opens the goods', () => {
  const q = shown(createPoster(noodles)).at(-1)
  // The code is the poster's last item. Handing it over as `q`, as a scan would, must lead to
  // exactly one `goto`.
  expect(isJumpPages({ q })).toBe(true)
  expect(goto).toHaveBeenCalledExactlyOnceWith('/pages/shop/goods?good_id=5')
})

it.each([
  [12.5, '¥12.50'],
  [0.5, '¥0.5'],
])('writes a price of %d on the card as %s', (uniDumpPrice, price) => {
  // With this setting the 356 sold are written as 300+. The sold count and the price are the
  // card's last two items.
  keep({ settings: { sales_show_type: 1 } })
  expect(shown(goodMiniappShare({ ...noodles, uniDumpPrice })).slice(-2)).toEqual([
    '已售300+',
    price,
  ])
})

/** Both ways to share the goods of a screen. */
function open(goodsInfo = noodles) {
  // Starts empty; mounting the component below puts `share` on it through the provided screen.
  const screen: Pick<Screen, 'share'> = {}
  const poster = mount(GoodPoster, {
    props: { goodsInfo },
    global: { provide: { [screenKey]: { screen } } },
  })
  return { poster, screen }
}

it('says that a poster has failed, and makes it at the next tap', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { poster } = open({ ...noodles, image_share: '/own.jpg' })
  // Fails once only. The second tap gets the default from `beforeEach` and so succeeds.
  paint.mockRejectedValueOnce(new Error('no picture'))
  poster.vm.open()
  await flushPromises()
  expect(notice.value).toMatchObject({ text: '海报生成失败，请稍后重试', mask: false })
  poster.vm.open()
  await flushPromises()
  expect(poster.get('img.poster').attributes('src')).toContain('/own.jpg')
})

it.each([
  ['the painted card', {}, 'data:'],
  ["the operator's own picture, without painting,", { image_share: '/own.jpg' }, '/own.jpg'],
  ["the goods' picture, where painting fails,", { image: '/broken.jpg' }, '/broken.jpg'],
])('shares %s', async (_, differs, picture) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // Fails only for layouts that mention 'broken', so one implementation serves all three cases.
  paint.mockImplementation(async layout => {
    if (shown(layout).some(text => text.includes('broken'))) throw new Error('no picture')
    return 'data:image/png;base64,'
  })
  const { screen } = open({ ...noodles, ...differs })
  expect((await screen.share!('friend')).imageUrl).toContain(picture)
  if ('image_share' in differs) expect(paint).not.toHaveBeenCalled()
})
