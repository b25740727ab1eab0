// @vitest-environment happy-dom
import { flushPromises } from '@vue/test-utils'
import { computed } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { getCateWithGoods } from '@/api/api-list'
import { StepEnded } from '@/api/service'
import { useMenu, type Menu } from './menu'

// Vitest moves this call above the imports, so `getCateWithGoods` is the mock wherever it is
// imported here.
vi.mock('@/api/api-list', () => ({ getCateWithGoods: vi.fn() }))

const shop = { id: 3, name: '面馆', special_goods: ['1'] }
const request = vi.mocked(getCateWithGoods)
// `void` matters: `mockReset` returns the mock, a function, which Vitest would otherwise call as a
// cleanup after the test. The reset also drops one-time replies that a test has left over.
beforeEach(() => void request.mockReset())

/** Starts a menu with categories a, b, c and so on; `sizes` is the number of goods in each. */
async function begin(sizes: number[], first = 0, menu = useMenu(getCateWithGoods)) {
  const categories = sizes.map((_, index) => ({ id: 'abcdef'[index], name: '' }))
  request.mockImplementation(async fields => {
    const { cate_id, page } = fields as { cate_id: string; page: number }
    const length = sizes['abcdef'.indexOf(cate_id)]
    // Ids start at 0 in each category, so they repeat between categories. Of 25 goods, page 3 is
    // the slice from 20 to 30, which holds 5.
    const all = Array.from({ length }, (_, id) => ({ id, title: '面', price: 9, is_dump: 1 }))
    return { status: 1, msg: '', per: 10, data: all.slice(page * 10 - 10, page * 10) }
  })
  await menu.begin(categories, shop, first)
  return menu
}

/**
 * Gives "a10 b0" for ten goods in a and none in b. In `asked`, by contrast, the number after the
 * letter is the page.
 */
const listed = ({ shown }: Menu) =>
  shown.value.map(({ category, goods }) => `${category.id}${goods.length}`).join(' ')
const asked = () => request.mock.calls.map(([at]) => `${at!.cate_id}${at!.page}`).join(' ')

/** The next request waits until it is ended by hand. */
function holdNext() {
  // Both do nothing until the request is made, as only then does the promise put the real
  // functions here. Requests after the held one get the replies set in `begin`.
  const own = { answer: () => {}, fail: () => {} }
  request.mockImplementationOnce(
    () =>
      new Promise((resolve, reject) => {
        own.answer = () =>
          resolve({ status: 1, msg: '', data: [{ id: 99, title: '面', price: 9 }] })
        own.fail = () => reject(new StepEnded())
      }),
  )
  return own
}

// Short categories are filled up from the next: 3 and then 5 goods aren't enough, 9 are, so d
// isn't loaded. Starting at b leaves a out, and an index of -1 starts at the first category.
it.each([
  [[3, 2, 4, 5], 0, 'a3 b2 c4', false],
  [[25, 5], 0, 'a10', false],
  [[9, 0, 2], 1, 'b0 c2', true],
  [[9, 9], -1, 'a9', false],
])('of %j goods, from category %i on, it first shows %s', async (sizes, first, list, ended) => {
  const menu = await begin(sizes, first)
  expect([listed(menu), menu.ended.value]).toEqual([list, ended])
})

it('goes on past an empty page and an empty category', async () => {
  // Ten goods fill the first page exactly, so only an empty second page can tell that a has ended.
  const menu = await begin([10, 0, 5])
  await menu.more()
  expect([listed(menu), menu.ended.value]).toEqual(['a10 b0 c5', true])
})

it('comes back to a category without a request, and pages on from where it stopped', async () => {
  const menu = await begin([25, 9])
  await menu.select(1)
  await menu.select(0)
  expect([listed(menu), asked(), menu.ended.value]).toEqual(['a10', 'a1 b1', false])
  // Only two requests come of the four turns, for pages 2 and 3 of a. The goods of b are still
  // there from its earlier choice.
  for (let turn = 0; turn < 4; turn++) await menu.more()
  expect([listed(menu), asked()]).toEqual(['a25 b9', 'a1 b1 a2 a3'])
})

it.each([
  ['answer', 'a11'],
  ['fail', 'a10'],
] as const)('lets a slow page hold up its own category only (%s)', async (outcome, own) => {
  const menu = await begin([11, 9, 9])
  const held = holdNext()
  // Not awaited, because the request stays open until `held` is ended below.
  menu.more()
  await menu.select(2)
  expect([listed(menu), asked()]).toEqual(['c9', 'a1 a2 c1'])
  held[outcome]()
  await flushPromises()
  expect([listed(menu), menu.failed.value]).toEqual(['c9', false])
  // Coming back shows the late page, or the ten goods from before if it failed, and sends no
  // request of its own.
  await menu.select(0)
  expect([listed(menu), asked()]).toEqual([own, 'a1 a2 c1'])
})

it('goes on from a category that was left and chosen again during its request', async () => {
  const menu = await begin([9, 3, 9])
  const held = holdNext()
  menu.select(1)
  await menu.select(0)
  menu.select(1)
  // Choosing b again joins its pending request instead of sending a second one. The held reply
  // brings a single item, too few, so c follows.
  expect(asked()).toBe('a1 b1')
  held.answer()
  await flushPromises()
  expect([listed(menu), asked()]).toEqual(['b1 c9', 'a1 b1 c1'])
})

it('loads categories that were given anew during a request', async () => {
  const menu = await begin([11])
  const held = holdNext()
  menu.more()
  // The new category has the same id, a, so the late reply could be mistaken for its own; a tenth
  // item would show that.
  await begin([9], 0, menu)
  held.answer()
  await flushPromises()
  expect(listed(menu)).toBe('a9')
})

it('goes on below what is refused, which can be tried again in its place', async () => {
  const menu = await begin([25, 0, 9])
  const refusal = { status: 0, msg: '', data: null }
  // The refusals meet page 2 of a and page 1 of b, and c then gets an ordinary reply. Unlike a
  // request without a reply, a refusal doesn't set `failed`.
  request.mockResolvedValueOnce(refusal).mockResolvedValueOnce(refusal)
  await menu.more()
  expect([listed(menu), menu.failed.value]).toEqual(['a10 b0 c9', false])
  const refused = menu.shown.value.filter(({ isRefused }) => isRefused)
  for (const section of refused) await menu.more(section)
  await menu.more()
  expect([listed(menu), menu.ended.value]).toEqual(['a25 b0 c9', true])
})

it('keeps a page that got no reply for the next try', async () => {
  const menu = await begin([11])
  request.mockRejectedValueOnce(new StepEnded())
  await menu.more()
  expect([listed(menu), menu.failed.value]).toEqual(['a10', true])
  await menu.more()
  expect([listed(menu), menu.failed.value]).toEqual(['a11', false])
})

// The id 1 matches '1' in the shop's `special_goods`, although one is a number and the other a
// string.
it('marks goods outside the full reduction, and follows the cart in taking a special price off', async () => {
  const { goods } = (await begin([2])).shown.value[0]
  expect(goods.map(({ special_good }) => special_good)).toEqual([false, true])
  // A computed value is cached, so it turns to 0 below only if the goods are reactive. It has to
  // be read once before the change, or it would have nothing cached to go stale.
  const isSpecial = computed(() => goods[0].is_dump)
  expect(isSpecial.value).toBe(1)
  goods[0].is_dump = 0
  expect(isSpecial.value).toBe(0)
})
