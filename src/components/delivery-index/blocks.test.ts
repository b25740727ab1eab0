// @vitest-environment happy-dom
import { config, mount } from '@vue/test-utils'
import { Swipe } from 'vant'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { computed, nextTick } from 'vue'
import { screenKey } from '@/platform/stack/hooks'
import { saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { DiyBlock, Settings } from '@/store/types'
import BlockStack from './block-stack.vue'
import { loadWidgets } from './blocks'

// The blocks are mounted without the screen that normally surrounds them, so what they inject from
// it is supplied here for all tests.
config.global.provide = { [screenKey as symbol]: { screen: {}, scroll: new Set() } }

vi.mock('@/platform/stack/hooks', async original => ({
  ...(await original<object>()),
  // Every screen counts as visible, so that nothing waits for being shown.
  useShown: () => computed(() => true),
}))

// Makes the import of this widget fail, as the test of code that fails to come requires.
vi.mock('./shop-ad.vue', () => {
  throw new Error('gone with the last build')
})

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const block = (component: string, value: object) => ({ component, value }) as DiyBlock
const draw = (blocks: DiyBlock[], more = {}) => mount(BlockStack, { props: { blocks, ...more } })
const entries = (count: number) =>
  Array.from({ length: count }, (_, id) => ({ id, title: `菜${id}`, image_url: '/a.png' }))

it('leaves out hidden and unknown blocks, and a notice that begins empty', () => {
  const notice = (content: string, show?: unknown) =>
    block('notice', { show, list: [{ content }, { content: '第二条' }] })
  const stack = draw([
    notice('甲', 0),
    notice('乙', '0'),
    notice('丙'),
    notice(''),
    block('novelty', { title: '丁' }),
  ])
  // `show` hides a notice as 0 and as "0", but not when it is missing. The fourth notice is
  // dropped because its first entry is empty, although its second has a text.
  expect(stack.text()).toBe('丙')
})

// While the code of "ad" is under way, the notice below it is held back, so that it does not jump
// when the block appears. Once the import has failed the gap is closed, and the error is reported
// a single time.
it('holds back what stands below a block until its code has come, or has failed to', async () => {
  const notice = (content: string) => block('notice', { list: [{ content }] })
  const failed = vi.fn()
  const stack = mount(BlockStack, {
    props: { blocks: [notice('甲'), block('ad', {}), notice('乙'), block('wxgroup', { show: 0 })] },
    global: { config: { errorHandler: failed } },
  })
  expect(stack.text()).toBe('甲')
  await vi.waitFor(() => expect(stack.text()).toBe('甲乙'))
  expect(failed).toHaveBeenCalledOnce()
})

it.each([
  ['dayDiscount', { row: 2, list: entries(9) }, 2, '今日特价更多优惠'],
  ['dayDiscount', { list: entries(4) }, 0, '今日特价更多优惠'],
  ['todayBestProductsRank', { row: 2, list: entries(7) }, 0, 'TOP.1'],
  ['advertising', { type: 4, title: '上新', list: [] }, 0, '上新'],
  ['miniAppActivityNotice', {}, 0, '订阅活动新活动第一时间通知你'],
])('draws %s %j with %i dots that a tap does not follow', async (kind, value, dots, begins) => {
  // Loading the code beforehand lets the stack draw the block at once instead of holding it back.
  await loadWidgets([block(kind, value)])
  const stack = draw([block(kind, value)])
  expect(stack.text().replace(/\s/g, '')).toMatch(begins)
  expect(stack.findAll('.dots[inert] button')).toHaveLength(dots)
})

// The second row knows a district but still expects the waiting text, as the look-up is running.
// The text about failure needs both: no look-up and nothing known.
it.each([
  [false, { district: '渝中区', temperature: '8' }, '渝中区8°'],
  [true, { district: '渝中区' }, '获取天气中...'],
  [false, {}, '获取天气信息失败，请重载小程序'],
])('shows the weather (being looked up: %s, known: %o)', async (isAsking, known, text) => {
  const list = [block('weather', {})]
  await loadWidgets(list)
  Object.assign(useStore(), { isGetweatherInfo: isAsking, weatherInfo: known })
  expect(draw(list).text()).toContain(text)
})

it('marks only the first three of the hot list, whatever page they are on', async () => {
  const list = [block('todayBestProductsRank', { column: 1, min_price: 5, list: entries(5) })]
  await loadWidgets(list)
  const stack = draw(list)
  await vi.advanceTimersByTimeAsync(1500)
  // The ranks run on over the pages instead of starting again on each, and entries four and five
  // get none.
  expect(stack.text().match(/TOP\.\d/g)).toEqual(['TOP.1', 'TOP.2', 'TOP.3'])
  expect(stack.text()).not.toContain('数据实时更新')
})

// By default the zone is named, and "location" names the customer's place instead. With position
// type "2" both appear, the delivery point taking the place of the location if there is one. Mode
// 1 shows nothing, unless the forced choice of an address brings the point back. The second layout
// screen names no place.
it.each<[Settings, string, string, string]>([
  [{}, '', '', '老城'],
  [{ area_index_style: 'location' }, '', '', '鼓楼'],
  [{ area_index_style_mode: 1 }, '', '', ''],
  [{ user_position_type: '2' }, '', '', '老城|鼓楼'],
  [{ user_position_type: '2' }, '北门', '', '老城|北门'],
  [{ force_choice_order_default_address: 1, area_index_style_mode: 1 }, '北门', '', '北门'],
  [{ user_position_type: '2' }, '北门', 'index-2', ''],
])(
  'names the place above the search with %j, point "%s", on "%s"',
  (settings, point, from, text) => {
    useStore().enterZone({ name: '老城' })
    Object.assign(useStore(), {
      settings,
      zoneList: [{ zone_id: 1, name: '老城' }],
      locationTitle: '鼓楼',
      indexPageAddressName: point,
    })
    expect(draw([block('search', {})], { from }).text()).toBe(text + '搜索店铺、商品')
  },
)

// The same settings give the location and nothing at all in the test above. Here, with no location
// and no list, the button falls back on the zone's name.
it.each<Settings>([{ area_index_style: 'location' }, { area_index_style_mode: 1 }])(
  'names the zone on its button with %j while there is neither a place nor a list of zones',
  settings => {
    useStore().enterZone({ name: '老城' })
    Object.assign(useStore(), {
      settings,
      zoneList: [],
      locationTitle: '',
      indexPageAddressName: '',
    })
    expect(
      draw([block('search', {})])
        .get('button')
        .text(),
    ).toBe('老城')
  },
)

it('lets the first slides colour the bar, which gets its own look back on a plain slide', () => {
  const own = { type: 'color' as const, colors: ['#111', '#222'], titleColor: '#fff' }
  saveData('customNavbarStyleApi', own)
  const list = [{ image_url: '/a.png', image_bg: '/behind.png' }, { image_url: '/b.png' }]
  const stack = draw([block('slide', { list, changeTopImage: true }), block('slide', { list })])
  const [first, second] = stack.findAllComponents(Swipe)
  // The picture joins the operator's own look, whose colours and title colour stay.
  const pictured = { ...own, type: 'bgImage', image: '/behind.png' }

  // Slide 1 has no background picture, so if the second block had a say, the bar would lose its
  // picture here. It lacks changeTopImage and is ignored.
  second.vm.$emit('change', 1)
  expect(useStore().customNavbarStyle).toEqual(pictured)
  first.vm.$emit('change', 1)
  expect(useStore().customNavbarStyle).toEqual(own)
})

it('turns the slides once each picture has come or failed, also after a refresh has brought others', async () => {
  const slides = (...names: string[]) => [
    block('slide', { list: names.map(name => ({ image_url: `/${name}.png` })) }),
  ]
  const stack = draw(slides('a', 'b'))
  // Vant's Swipe stands still with an autoplay of 0.
  const turns = () => stack.getComponent(Swipe).props('autoplay') !== 0
  await vi.advanceTimersByTimeAsync(1500)
  const [first, second] = stack.findAll('img')
  await first.trigger('load')
  expect(turns()).toBe(false)
  await second.trigger('error')
  expect(turns()).toBe(true)

  // One picture stays and one is new, so the slides stop until the new one has come. Vue keeps the
  // img element and changes its source, which is why `second` can still be used below.
  await stack.setProps({ blocks: slides('a', 'c') })
  expect(turns()).toBe(false)
  await second.trigger('load')
  expect(turns()).toBe(true)
})

// With one dot a page, four dots for eleven entries mean pages of three: 3 + 3 + 3 + 2. The column
// count may be 0 or a string, and a shop block of type 6 has no dots at all.
it.each([
  ['classify', { type: 1 }, 2],
  ['classify', { type: 3, column: 0, row: 1 }, 4],
  ['goods', { type: '1', row: 2 }, 3],
  ['shop', { type: 1, column: 6 }, 4],
  ['shop', { type: 5, column: 0 }, 3],
  ['shop', { type: 5, column: '6' }, 2],
  ['shop', { type: 6, column: 0, row: 3 }, 0],
])('gives eleven entries of %s %j %i dots', (kind, value, dots) => {
  expect(draw([block(kind, { ...value, list: entries(11) })]).findAll('.dots button')).toHaveLength(
    dots,
  )
})

// With a dump_money above 0 that amount comes first and the price second. A price of "0" is still
// a price and is shown, whereas a missing one leaves the title alone.
it.each([
  [{ price: '9', dump_money: 0 }, '¥9'],
  [{ price: '9', dump_money: 5 }, '¥5¥9'],
  [{ price: '0', dump_money: 0 }, '¥0'],
  [{}, ''],
])('prices a tile of goods with %j as "%s"', (prices, text) => {
  const list = [{ ...entries(1)[0], ...prices }]
  expect(draw([block('goods', { type: 1, list })]).text()).toBe('菜0' + text)
})

it('shows goods in pairs without the one that is left over', () => {
  const text = draw([block('goods', { type: 6, list: entries(3) })]).text()
  // Three entries make one pair, and 菜2 is left out rather than standing alone.
  expect(text.match(/菜\d/g)).toEqual(['菜0', '菜1'])
})

it.each([
  [4, '菜1'],
  [5, '菜0'],
])('a fan of type %i turns, follows a finger back, and then comes to %s', async (type, last) => {
  const stack = draw([block('goods', { type, list: entries(3) })])
  // The front card is the one at full size; the closing bracket in the search keeps out scales
  // such as 1.1.
  const front = () =>
    stack
      .findAll('button')
      .find(card => card.element.style.transform.includes('scale(1)'))!
      .text()
  await nextTick()
  await vi.advanceTimersByTimeAsync(3000)
  expect(front()).toBe('菜1')

  const fan = stack.get('.fan')
  await fan.trigger('touchstart', { touches: [{ clientX: 100 }] })
  // A move of 16 pixels to the right is enough to bring back the card before, 菜0.
  await fan.trigger('touchmove', { touches: [{ clientX: 116 }] })
  await fan.trigger('touchend')
  expect(front()).toBe('菜0')
  await vi.advanceTimersByTimeAsync(3000)
  // Three seconds after the finger has gone, type 4 has turned on to 菜1, while type 5 has 菜0 in
  // front.
  expect(front()).toBe(last)
})
