/*
 * Counts what is chosen from the groups of a set meal. `useMeal` opens the groups with zero
 * counts, and its tap functions all go through `change`, which moves an item's count and its
 * group's sum together. The extra price is computed from the FREEDOM groups.
 */
import { computed, ref } from 'vue'
import { need } from '@/common/action'
import { mealItems, type MealGroup, type SentMealGroup } from '../../goods'
import { freedomCents } from '../price'

/**
 * The group and its items are copied, so counting does not touch the goods' own records.
 */
const open = (group: SentMealGroup) => ({
  ...group,
  sum_checked_count: 0,
  group_items: mealItems(group).map(item => ({ ...item, checked_count: 0 })),
})

/** A group of a set meal, with counts of the chosen items. */
export type CountedGroup = ReturnType<typeof open>
export type CountedItem = CountedGroup['group_items'][number]

/**
 * A group without a positive `freedom_count` is never full.
 */
export const isFull = ({ freedom_count, sum_checked_count }: CountedGroup) =>
  Number(freedom_count) > 0 && sum_checked_count >= Number(freedom_count)

export function useMeal(groups: SentMealGroup[]) {
  const ofType = (type: MealGroup['type']) => groups.filter(group => group.type === type).map(open)
  const good_groups = ref({ FIX: ofType('FIX'), FREEDOM: ofType('FREEDOM') })

  const freedomPrice = computed(() => freedomCents(good_groups.value.FREEDOM))

  function change(group: CountedGroup, item: CountedItem, by: 1 | -1) {
    // Checked before either number moves, so a refusal leaves both as they were. Removing a piece
    // always passes.
    const fits = by < 0 || !isFull(group)
    need(fits, `最多可选${group.freedom_count}件，变更请取消后重新选择`)
    item.checked_count += by
    group.sum_checked_count += by
  }

  return {
    good_groups,
    freedomPrice,
    freedomItemAdd: (group: CountedGroup, item: CountedItem) => change(group, item, 1),
    freedomItemDec: (group: CountedGroup, item: CountedItem) => change(group, item, -1),
    /** Toggles an item. From two pieces on, only its stepper changes the count. */
    checkedFreedomItem(group: CountedGroup, item: CountedItem) {
      if (item.checked_count < 2) change(group, item, item.checked_count ? -1 : 1)
    },
  }
}
