import { reactive, watch } from 'vue'
import { linesOf } from './totals'
import type { CartShopEntry } from './records'

function countBy(cart: CartShopEntry | undefined, field: 'id' | 'cate_id') {
  const counts = new Map<string, number>()
  for (const line of linesOf(cart)) {
    const id = String(line[field])
    counts.set(id, (counts.get(id) ?? 0) + line.count)
  }
  return counts
}

/** Updates the map in place, so that only the counts that changed trigger a render. */
function follow(counts: Map<string, number>, next: Map<string, number>) {
  for (const id of counts.keys()) if (!next.has(id)) counts.delete(id)
  for (const [id, count] of next) counts.set(id, count)
}

/**
 * The pieces in a cart by goods id and by category id. A menu row renders again only when its own
 * count changes, which keeps long menus fast.
 */
export function useCounts(cart: () => CartShopEntry | undefined) {
  const select_goods = reactive(new Map<string, number>())
  const select_cates = reactive(new Map<string, number>())
  watch(
    cart,
    now => {
      follow(select_goods, countBy(now, 'id'))
      follow(select_cates, countBy(now, 'cate_id'))
    },
    { immediate: true },
  )
  return { select_goods, select_cates }
}
