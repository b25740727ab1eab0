import { mixinIsTrue } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import { t, type TextKey } from '@/locales'
import type { Code, Settings } from '@/store/types'
import type { Order } from './record'

declare module '@/store/types' {
  interface Settings {
    /** 1: an order has a chat with its shop and runner. */
    open_contact_service?: Code
  }
}

/** Who brings an accepted order of a shop that delivers itself: its staff, or a runner it called. */
export function deliveryNote(order: Order) {
  if (!(order.status === 25 && order.order_type === 2 && order.shops[0].status >= 10)) return ''
  const hasRunner = Number(order.platform_run_id) > 0 && !mixinIsTrue(order.platform_run_cancel)
  return t(hasRunner ? 'GDDSSJXPTD' : 'GDDYSJJXPS')
}

const groupStates: Partial<Record<number, TextKey>> = { 1: 'PTJXZ', 2: 'PTCG' }

export const groupState = ({ status }: { status?: Code }) => t(groupStates[code(status)] ?? 'PTSB')

/** Goods are picked up with the code, and vouchers redeemed. */
export const codeWord = ({ is_local_group }: Order) => t(isOne(is_local_group) ? 'heXiao' : 'quCan')

export const offersChat = ({ status }: Order, { open_contact_service }: Settings) =>
  status >= 10 && status < 99 && isOne(open_contact_service)
