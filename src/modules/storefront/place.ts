import { code, isOne } from '@/common/values'
import { openLocation } from '@/platform/device/places'
import { readPoint } from '@/platform/map-view/point'
import type { OpenHours, Settings } from '@/store/types'
import type { Shop } from '../goods'
import type { Storefront } from './storefront'

/** Shows where a shop or its pickup point is, with a link to the phone's map app. */
export function viewAddress({ coordinate, name, address }: Partial<Shop>) {
  const point = readPoint(coordinate ?? '')
  if (point) openLocation({ ...point, name, address, zoom: 18 })
}

/** A shop's hours in one line. */
export const hoursText = (hours?: OpenHours[] | null, dash = ' - ') =>
  (hours ?? []).map(({ start_at, end_at }) => start_at + dash + end_at).join('，')

/** The operator's name for the way in which the shop's orders reach the customer. */
export function deliveryName({ self_send, site_send }: Storefront, settings: Settings) {
  if (isOne(self_send)) return settings.shop_self_send_name
  if (code(self_send) !== 0) return ''
  return code(site_send) === 0 ? settings.platform_fetch_name : settings.platform_delivery_name
}
