/*
 * Tests `usePicker` through what a screen calls: taps, the stepper and `confirm`. `pick` opens a
 * picker at a floor price of 10.00, and `refused` expects a call to throw and reads the toast that
 * came with it. The cases cover the total, the rules of taste groups, the starting quantity and
 * set meals.
 */
import { describe, expect, it } from 'vitest'
import { notice } from '@/platform/dialog/dialog'
import type { Goods, MealItem, Taste } from '../../goods'
import { usePicker } from '.'

const taste = (group_id: number, id: number, price = 0): Taste => ({
  group_id,
  id,
  name: String(id),
  price,
})
const [hot, mild] = [taste(1, 11, 1), taste(1, 12)]
const [egg, ham, leek] = [taste(2, 21, 2), taste(2, 22), taste(2, 23)]

/**
 * Group 1 needs one taste and takes no second; group 2 needs none and takes two at most. A picker
 * for it therefore opens with spec 1 and `hot` chosen.
 */
const bowl: Goods = {
  id: 7,
  title: '面',
  price: 10,
  good_starts: 3,
  specs: [
    { id: 1, name: '小' },
    { id: 2, name: '大', price: 2 },
  ],
  tastes: { 2: [egg, ham, leek], 1: [hot, mild] },
  taste_groups: { 1: { is_require: 1 }, 2: { is_mul: 1, taste_limit: 2 } },
}

/**
 * The total builds on this floor price, in cents, and not on the `price` of the goods.
 */
const pick = (goods: Goods, isInCart = false) => usePicker({ goods, floorPrice: 1000, isInCart })

/** Expects the tap to be refused and returns the toast's text. */
function refused(tap: () => unknown) {
  expect(tap).toThrow()
  return notice.value?.text
}

it('begins with what has to be chosen, and adds up what is', () => {
  const picker = pick(bowl)
  // The floor of 10.00 and 1.00 for `hot`; the first spec costs nothing.
  expect(picker.totalPrice.value).toBe('11.00')
  picker.clickSpecs(bowl.specs![1])
  picker.clickTastes(egg)
  picker.addGoodsCount()
  // 1000 + 200 for the spec + 100 for `hot` + 200 for `egg` is 1500 cents, times 2 pieces.
  expect(picker.totalPrice.value).toBe('30.00')
  const [goods, choice] = picker.confirm()
  expect(goods).toMatchObject({ id: 7, goodsCount: 2 })
  expect(choice).toMatchObject({ specs: [{ id: 2 }], tastes: { '1_11': hot, '2_21': egg } })
})

describe('tastes', () => {
  const chosen = (taps: Taste[]) => {
    const picker = pick(bowl)
    taps.forEach(picker.clickTastes)
    return Object.values(picker.checkedList.value).map(({ id }) => id)
  }
  // In the third row `mild` pushes out the preselected `hot` and goes to the end, hence 22, 21,
  // 12.
  it.each([
    ['keep one of a group that must have one', [hot], [11]],
    ['replace each other', [mild], [12]],
    ['stand in the order of choosing', [ham, egg, mild], [22, 21, 12]],
    ['go with a second tap', [egg, ham, egg], [11, 22]],
  ])('%s', (_, taps, ids) => expect(chosen(taps)).toEqual(ids))

  it('keep the last of a group with several that must have one', () => {
    const picker = pick({ ...bowl, taste_groups: { 2: { is_mul: 1, is_require: 1 } } })
    // `egg` is preselected, so the first tap changes nothing. `ham` joins it, the next tap removes
    // `egg`, and the last is ignored because `ham` is alone by then.
    for (const one of [egg, ham, egg, ham]) picker.clickTastes(one)
    expect(Object.keys(picker.checkedList.value)).toEqual(['2_22'])
  })

  it('replace each other where their groups are not described', () => {
    const picker = pick({ ...bowl, taste_groups: null! })
    // Nothing is preselected here, as no group is known to be required. `ham` replaces `egg` and
    // lands behind `hot`.
    for (const one of [egg, hot, ham]) picker.clickTastes(one)
    expect(Object.keys(picker.checkedList.value)).toEqual(['1_11', '2_22'])
  })

  it('are refused beyond the limit, and nothing else changes', () => {
    const picker = pick(bowl)
    for (const one of [egg, ham]) picker.clickTastes(one)
    // Raised to 2 first, to show that a refused tap does not reset the quantity to 1.
    picker.addGoodsCount()
    expect(refused(() => picker.clickTastes(leek))).toBe('最多可选2个')
    expect(picker.goodsCount.value).toBe(2)
  })
})

// The first and third rows have no options, so no preselecting tap resets the quantity. In the
// second one does, yet the minimum stays 3, so the stepper refuses to go below 1 and names 3.
it.each<[string, Partial<Goods>, boolean, number, number]>([
  ['the fewest that may be bought', { specs: [], tastes: {} }, false, 3, 3],
  ['one, once something is chosen', {}, false, 1, 3],
  ['one of what is in the cart already', { specs: [], tastes: {} }, true, 1, 1],
])('begins at %s', (_, goods, isInCart, count, fewest) => {
  const picker = pick({ ...bowl, ...goods }, isInCart)
  expect(picker.goodsCount.value).toBe(count)
  expect(refused(picker.moveGoodsCount)).toBe(`最少购买${fewest}份`)
})

describe('a set meal', () => {
  const item = (id: number, add_price = 0, status = 0): MealItem => ({
    id,
    good_id: id,
    add_price,
    good: { title: String(id), status },
  })
  const meal: Goods = {
    id: 7,
    title: '套餐',
    price: 10,
    type: 'GROUP',
    group: [
      { id: 1, type: 'FIX', name: '主食', group_items: [item(1)] },
      {
        id: 2,
        type: 'FREEDOM',
        name: '小菜',
        freedom_count: 2,
        group_items: [item(2, 1.5), item(3), item(4, 0, 2)],
      },
    ],
  }

  it('wants exactly as many as it says', () => {
    const picker = pick(meal)
    const [group] = picker.good_groups.value.FREEDOM
    const [first, second, soldOut] = group.group_items
    // Ignored because of its status 2, so the next tap makes 1 of 2 and `confirm` still refuses.
    picker.checkedFreedomItem(group, soldOut)
    picker.checkedFreedomItem(group, first)
    expect(refused(picker.confirm)).toBe('小菜还没选完')
    // The second piece of the same item fills the group.
    picker.freedomItemAdd(group, first)
    const tooMany = '最多可选2件，变更请取消后重新选择'
    expect(refused(() => picker.checkedFreedomItem(group, second))).toBe(tooMany)
    expect(refused(() => picker.freedomItemAdd(group, first))).toBe(tooMany)
    // 1000 + 2 × 150 cents.
    expect(picker.totalPrice.value).toBe('13.00')

    const [goods, { good_groups }] = picker.confirm()
    // Taken off after confirming: the copy must still say 2.
    picker.freedomItemDec(group, first)
    expect(goods.freedomPrice).toBe(3)
    expect(good_groups?.FREEDOM?.[0].group_items[0].checked_count).toBe(2)
  })

  it('offers nothing that the shop has deleted', () => {
    const [fixed, free] = meal.group!
    // The entry is there but its goods are null, so only item 1 may remain in the group.
    const gone = { id: 9, good_id: 9, good: null }
    const group = [{ ...fixed, group_items: [gone, item(1)] }, free]
    const { good_groups } = pick({ ...meal, group })
    expect(good_groups.value.FIX[0].group_items.map(({ id }) => id)).toEqual([1])
  })

  it('without anything in it is not sold', () => {
    // Opening the picker does not throw; `confirm` does.
    expect(refused(pick({ ...meal, group: [] }).confirm)).toMatch('套餐商品异常')
  })
})
