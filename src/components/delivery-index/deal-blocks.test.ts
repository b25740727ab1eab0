// @vitest-environment happy-dom
import { config, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { computed } from 'vue'
import { screenKey } from '@/platform/stack/hooks'
import type { DiyBlock } from '@/store/types'
import BlockStack from './block-stack.vue'
import { loadWidgets } from './blocks'
import type { DealGoods } from './deals'

// `screenKey` is provided for every mount, with a screen that has no fields, because no screen
// stack surrounds the blocks here.
config.global.provide = { [screenKey as symbol]: { screen: {} } }

// Only `useShown` is replaced. The rest of the module is spread in unchanged, as `screenKey` above
// comes from it too.
vi.mock('@/platform/stack/hooks', async original => ({
  ...(await original<object>()),
  // Blocks count as shown throughout, so nothing waits for a screen to come into view.
  useShown: () => computed(() => true),
}))

// The clock is faked before a block is mounted, so that timers started while drawing can be
// advanced by a test.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

/**
 * `more` is spread last, so a case can replace even the price, as the free goods do with 0.
 */
const goods = (more: Partial<DealGoods> = {}) => ({ id: 1, title: '面', price: '8', ...more })
/**
 * Ids count from 0 and end the title: `some(2)` gives 面0 and 面1.
 */
const some = (count: number, title = '面') =>
  Array.from({ length: count }, (_, id) => goods({ id, title: title + id }))

/**
 * Draws a layout of one block. The kinds used here load on demand, so their code is awaited before
 * the mount.
 */
async function draw(component: string, value: object) {
  const blocks = [{ component, value }] as DiyBlock[]
  await loadWidgets(blocks)
  return mount(BlockStack, { props: { blocks } })
}

// Against the ordinary price of 8, a deal at 5 reads 6.3折 (0.625, rounded) and one at 4 reads
// 5.0折. A price of 0 gives no discount text. A limit shows for bargain and seckill only with
// `is_limit_buy` 2 and a count other than 0, whether number or string. A localGroup deal whose
// status isn't 1 leaves just the ordinary price.
it.each<[string, object, Partial<DealGoods>, string]>([
  ['group', { type: 3 }, { groupon: { price: 5, people_count: 2 } }, '2人团面¥5¥8'],
  ['group', { type: 1 }, { groupon: { price: 5, group_mode: '2' } }, '自选团面¥5¥8'],
  ['bargain', { type: 1 }, { bargain: { min_price: '5' } }, '最低6.3折面¥5'],
  ['bargain', { type: 1 }, { bargain: { min_price: 0 } }, '面¥0'],
  [
    'bargain',
    { type: 2 },
    { bargain: { min_price: '0', is_limit_buy: '2', limit_buys: 1 } },
    '限购1份面¥0',
  ],
  ['bargain', {}, { price: 0, bargain: { min_price: 0, is_limit_buy: 1, limit_buys: 1 } }, '面¥0'],
  [
    'gather',
    { type: 1 },
    { gather_discount: { price: 4, total_count: 9, status: 0 } },
    '5.0折销量9已下架面¥4¥8',
  ],
  ['gather', {}, { gather_discount: { price: 4, status: 3 } }, '5.0折销量0已售罄面¥4¥8'],
  [
    'seckill',
    { type: 2 },
    { seckill: { price: 0.99, is_limit_buy: 2, limit_buys: 3 } },
    '限购3件面¥0.99¥8',
  ],
  ['seckill', { type: 3 }, { seckill: { price: 5, is_limit_buy: 2 } }, '面¥5¥8'],
  ['localGroup', {}, { local_group: { price: 4, status: 1, limit_buys: 2 } }, '5.0折限购2份面¥4¥8'],
  ['localGroup', {}, { local_group: { price: 4, status: 1, limit_buys: 0 } }, '5.0折面¥4¥8'],
  ['localGroup', {}, { local_group: { price: 4, status: 2 } }, '面¥8'],
  ['localGroup', {}, {}, '面¥8'],
])('tells of goods in a %s block %j with %j: %s', async (kind, value, deal, told) => {
  const stack = await draw(kind, { ...value, list: [goods(deal)] })
  // Whitespace is dropped so that only the order of the texts counts: badge or foot, veil, title,
  // price, former price.
  expect(stack.get('.deal-tile').text().replace(/\s/g, '')).toBe(told)
})

// Goods that fit on one page have no dots: with type 3 and two rows, eight fit and the ninth
// starts a second page. `row` may be a string.
it.each([
  ['group', { type: 3, row: 2 }, 8, 0],
  ['group', { type: 3, row: 2 }, 9, 2],
  ['bargain', { type: 1 }, 4, 2],
  ['bargain', { type: 2, row: 2 }, 4, 0],
  ['gather', { type: 2, row: '1' }, 5, 2],
  ['seckill', { type: 3 }, 5, 2],
])('pages a %s block %j with %i goods: %i dots', async (kind, value, count, dots) => {
  const stack = await draw(kind, { ...value, list: some(count) })
  expect(stack.findAll('.dots button')).toHaveLength(dots)
})

// The carousel loops: of five goods, 面4 lies to the left of 面0. After one turn 面1 is in front,
// between 面0 and 面2. With one or two goods a turn changes nothing that is seen.
it.each([
  [1, ['面0'], ['面0']],
  [2, ['面0', '面1'], ['面0', '面1']],
  [5, ['面0', '面1', '面4'], ['面0', '面1', '面2']],
])('shows the front of %i goods and their neighbours', async (count, first, next) => {
  const stack = await draw('gather', { list: some(count) })
  // Tiles out of sight stay in the document but are inert, so the selector leaves them out.
  const seen = () => stack.findAll('.deal-tile:not([inert])').map(tile => tile.get('.title').text())
  expect(seen()).toEqual(first)
  // The async variant also lets promises settle, so Vue has redrawn before the second look.
  await vi.advanceTimersByTimeAsync(5000)
  expect(seen()).toEqual(next)
})

it.each(['group', 'gather', 'seckill'])(
  'shows the goods of a new layout in a %s block that stays',
  async component => {
    const stack = await draw(component, { type: 3, list: some(9) })
    // The new goods reuse id 0, so only the title proves that the new list is drawn, and a single
    // title that none of the nine old ones remain.
    const blocks = [{ component, value: { type: 3, list: some(1, '饭') } }] as DiyBlock[]
    await stack.setProps({ blocks })
    expect(stack.findAll('.title').map(title => title.text())).toEqual(['饭0'])
  },
)
