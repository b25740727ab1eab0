/*
 * Turns cart lines into the records that an order sends. `contentsOf` maps the lines of a cart
 * through `orderedLine`, which adds the chosen items of a set meal, and gives the result as a JSON
 * string.
 */
import { buyMoreRules, isSetMeal } from '../goods'
import type { Cart, CartLine } from './records'
import { linesOf } from './totals'

/**
 * Items with a count of 0 are left out. `id` is that of the group, so two items chosen from one
 * group both carry it.
 */
const chosenItems = (line: CartLine) =>
  isSetMeal(line)
    ? (line.good_groups?.FREEDOM ?? []).flatMap(({ id, group_items }) =>
        group_items
          .filter(item => Number(item.checked_count) > 0)
          .map(item => ({
            id,
            item_id: item.id,
            item_good_id: item.good.id ?? item.good_id,
            quantity: item.checked_count,
          })),
      )
    : []

/** A line as the server takes it in an order. */
export const orderedLine = (line: CartLine, inPocket = false) => ({
  id: line.id,
  ...(inPocket && { cate_id: line.cate_id }),
  quantity: line.count,
  spec_id: line.specs.find(({ id }) => id)?.id ?? 0,
  taste_ids: Object.values(line.tastes).map(({ id }) => id),
  dump: line.dump,
  groups: chosenItems(line),
  ...(inPocket && { not_print_label: line.not_print_label, upc_code: line.upc_code }),
  ...(buyMoreRules(line).length > 0 && { buy_more_discount: 1 }),
})

/** What a cart holds, as the server takes it. */
export const contentsOf = (cart?: Cart) =>
  JSON.stringify(linesOf(cart).map(line => orderedLine(line)))
