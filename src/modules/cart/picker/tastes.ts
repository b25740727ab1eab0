/*
 * Decides which tastes stay chosen after a tap. The selection is a record in a shallow ref, so
 * `choose` replaces it as a whole to make the change visible. The rules come from the tapped
 * taste's entry in `taste_groups`; without one, a group takes one taste and requires none.
 */
import { shallowRef } from 'vue'
import { need } from '@/common/action'
import { isOne, same } from '@/common/values'
import type { Goods, Taste } from '../../goods'

/**
 * The underscore keeps the key from being an integer. Objects list integer keys in ascending
 * order, which would lose the order of tapping.
 */
const keyOf = ({ group_id, id }: Taste) => `${group_id}_${id}`

/** Keeps the chosen tastes in the order in which they were tapped. */
export function useTastes(goods: Goods) {
  const tastes = goods.tastes ?? {}
  const taste_groups = goods.taste_groups ?? {}
  const checkedList = shallowRef<Record<string, Taste>>({})
  const isChecked = (taste: Taste) => keyOf(taste) in checkedList.value

  const choose = (chosen: Taste[]) =>
    (checkedList.value = Object.fromEntries(chosen.map(taste => [keyOf(taste), taste])))

  function clickTastes(taste: Taste) {
    const { is_mul, is_require, taste_limit } = taste_groups[taste.group_id] ?? {}
    const chosen = Object.values(checkedList.value)
    const without = chosen.filter(other => keyOf(other) !== keyOf(taste))
    const ofOtherGroups = chosen.filter(({ group_id }) => !same(group_id, taste.group_id))
    const inGroup = chosen.length - ofOtherGroups.length

    // Beyond this line, a taste that is already checked belongs to a required group.
    if (isChecked(taste) && !isOne(is_require)) return choose(without)
    if (!isOne(is_mul)) return choose([...ofOtherGroups, taste])
    // The last taste of a required group stays, and the `false` tells the caller that nothing
    // changed.
    if (isChecked(taste)) return inGroup > 1 && choose(without)
    need(!(Number(taste_limit) > 0 && inGroup >= Number(taste_limit)), `最多可选${taste_limit}个`)
    return choose([...chosen, taste])
  }

  return {
    checkedList,
    isChecked,
    /** Returns whether the tap changed the selection. */
    clickTastes: (taste: Taste) => Boolean(clickTastes(taste)),
    tasteGroups: Object.entries(tastes).map(([id, tastes]) => ({
      ...taste_groups[id],
      id,
      tastes,
    })),
  }
}
