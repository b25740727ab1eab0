/*
 * Holds the state of one picker: the options, the quantity and the total price. `usePicker` joins
 * `useTastes` and `useMeal` into one `choice`, from which the options' price is computed, and
 * wraps their tap functions so that they also reset the quantity. On creation it taps the first
 * spec and the first taste of each required group. `confirm` checks the set meal before it hands
 * out the selection.
 */
import { computed, ref, shallowRef } from 'vue'
import { need } from '@/common/action'
import { deepCopy } from '@/common/fun'
import { cents, isOne, yuan } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import { isSetMeal, type Goods, type Spec, type Taste } from '../../goods'
import { good_calculation_specs_tastes_Price } from '../price'
import { startQuantity } from '../quantity'
import type { Choice, PickedGoods } from '../records'
import { useMeal, type CountedGroup, type CountedItem } from './meal'
import { useTastes } from './tastes'

export { isFull, type CountedGroup, type CountedItem } from './meal'

/** The goods that the picker is open for. */
export interface Picking {
  goods: Goods
  /** The price of one piece without options, in cents. */
  floorPrice: number
  /**
   * If true, the quantity may go down to 1, whatever the goods' starting quantity.
   */
  isInCart: boolean
}

/** The picker's selection and total price. A tap on an option resets the quantity to 1. */
export function usePicker({ goods, floorPrice, isInCart }: Picking) {
  const minCount = isInCart ? 1 : startQuantity(goods)
  const goodsCount = ref(minCount)
  const checkedSpecs = shallowRef<Spec>()
  const { clickTastes, ...tastes } = useTastes(goods)
  const { checkedFreedomItem, ...meal } = useMeal(goods.group ?? [])

  const choice = computed<Choice>(() => ({
    specs: checkedSpecs.value ? [checkedSpecs.value] : [],
    tastes: tastes.checkedList.value,
    ...(isSetMeal(goods) && { good_groups: meal.good_groups.value }),
  }))
  // For one piece, in cents: a floor of 1000, a spec at 2 and a taste at 1 make 1300.
  const price = computed(
    () =>
      floorPrice +
      meal.freedomPrice.value +
      cents(good_calculation_specs_tastes_Price(choice.value)),
  )

  function tapSpec(spec: Spec) {
    goodsCount.value = 1
    checkedSpecs.value = spec
  }

  function tapTaste(taste: Taste) {
    // A refused tap throws before this, and a tap that changes nothing returns false, so both
    // leave the quantity alone.
    if (clickTastes(taste)) goodsCount.value = 1
  }

  // The picker still opens for a set meal without groups, but `confirm` refuses it.
  const isBroken = isSetMeal(goods) && !goods.group?.length
  const brokenText = '套餐商品异常，商品未添加固定搭配或自由搭配'
  if (isBroken) showToast(brokenText)

  // These taps reset the quantity too, so goods with options begin at 1 even if they start at 3.
  const [firstSpec] = goods.specs ?? []
  if (firstSpec) tapSpec(firstSpec)
  for (const group of tastes.tasteGroups) {
    if (isOne(group.is_require) && group.tastes.length) tapTaste(group.tastes[0])
  }

  return {
    ...tastes,
    ...meal,
    checkedSpecs,
    goodsCount,
    totalPrice: computed(() => yuan(price.value * goodsCount.value)),
    clickSpecs: tapSpec,
    clickTastes: tapTaste,

    checkedFreedomItem(group: CountedGroup, item: CountedItem) {
      // Goods with a status other than 0 can't be toggled.
      if (Number(item.good.status)) return
      goodsCount.value = 1
      checkedFreedomItem(group, item)
    },

    addGoodsCount: () => goodsCount.value++,
    moveGoodsCount() {
      need(goodsCount.value > minCount, `最少购买${minCount}份`)
      goodsCount.value--
    },

    /** Returns a copy of the selection, or stops with a toast if it is incomplete. */
    confirm(): [goods: PickedGoods, choice: Choice] {
      need(!isBroken, brokenText)
      // A group without a positive `freedom_count` needs no choice. The others need exactly that
      // many: 1 of 2 stops here.
      const open = meal.good_groups.value.FREEDOM.find(
        ({ freedom_count, sum_checked_count }) =>
          Number(freedom_count) > 0 && sum_checked_count !== Number(freedom_count),
      )
      need(!open, `${open?.name}还没选完`)
      const picked = {
        ...goods,
        freedomPrice: meal.freedomPrice.value / 100,
        goodsCount: goodsCount.value,
      }
      // Copied deeply, because the steppers go on changing the meal's counts in place.
      return [picked, deepCopy(choice.value)]
    },
  }
}
