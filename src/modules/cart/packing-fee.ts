import type { Code } from '@/store/types'
import { code } from '@/common/values'

/** The values of `packfee_type`: the fee is charged once per shop, or for each item. */
const levels = { shop: 1, goods: 2 }

/** Who delivers, by the shop's `self_send`. */
const deliverers: Record<number, string> = { 0: 'platform', 1: 'merchant' }

/** Whether packing costs something at this level, for this kind of delivery. */
export function is_packfee(
  level: keyof typeof levels,
  packfeeType?: Code,
  scenes?: string[] | string | null,
  selfSend?: Code,
  tableId: Code = '',
) {
  const isCharged = (scene: string) => Boolean(scenes?.includes(scene))
  if (code(packfeeType) !== levels[level]) return false
  if (tableId && !isCharged('fetch-dine')) return false
  return isCharged(deliverers[code(selfSend)])
}
