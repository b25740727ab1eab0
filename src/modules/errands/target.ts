import { route } from '@/common/route'
import { isOne } from '@/common/values'
import type { Settings } from '@/store/types'
import type { End } from './ends'
import type { RunType } from './records'

const isFromShops = ({ en_name }: RunType) => en_name === 'proxy_shopping'

/** Whether the customer completes the addresses before the form of an errand opens. */
export function asksAddresses(type: RunType, settings: Settings) {
  const { kind, forms } = type
  const startsAtPoint =
    isOne(settings.valide_cate?.[kind]) && isOne(settings.open_run_default_fetch_address)
  const startsAtStation =
    kind === 'fetch' && (forms ?? []).some(item => item.form_name === 'pick_dealer')
  const choosesOnForm = startsAtPoint || startsAtStation || isOne(settings.open_run_default_address)
  return !isFromShops(type) && !choosesOnForm && isOne(settings.run_order_process_mode)
}

/** Where the customer orders an errand. `form_name` is the address that they tapped. */
export function errandUrl(type: RunType, settings: Settings, form_name?: End) {
  const { id } = type
  if (isFromShops(type)) return route('/pages/rider/proxy-shop-list', { type_id: id })
  return asksAddresses(type, settings)
    ? route('/pages/rider/perfect-address', { id, form_name })
    : route('/pages/rider/form', { id })
}
