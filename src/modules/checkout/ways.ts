/*
 * Works out which tabs a storefront offers, what they are called, and how the server names the
 * chosen way.
 */
import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import type { Settings } from '@/store/types'
import type { Storefront } from '../storefront'
import { DELIVERY, FETCH, SHIPPING, type Checkout, type Tab } from './state'

export function offeredTabs({ site_send, self_send, allow_fetch, open_ship }: Storefront): Tab[] {
  const offers: [Tab, boolean][] = [
    [DELIVERY, isOne(site_send) || isOne(self_send)],
    [FETCH, isOne(allow_fetch)],
    [SHIPPING, isOne(open_ship)],
  ]
  // An offer that is off becomes an empty list, which flattening removes, so the order above is
  // kept: with only fetching and shipping on, the result is FETCH, then SHIPPING.
  return offers.flatMap(([tab, isOffered]) => (isOffered ? tab : []))
}

export function tabName(tab: Tab, shop: Storefront, settings: Settings) {
  if (tab === FETCH) return settings.platform_fetch_name || '堂食自取'
  if (tab === SHIPPING) return t('wuLiuPeiSong')
  return isOne(shop.self_send)
    ? settings.shop_self_send_name || '商家配送'
    : settings.platform_delivery_name || '平台配送'
}

/** The server's name for the chosen way, used to ask for delivery rounds and coupons. */
export function getSubmitTypeScope({ TabCur, shopInfo, extract }: Checkout) {
  if (TabCur === SHIPPING) return 'SHIP'
  // A fetch type of 0 means eating in, and whatever else it holds counts as PACKAGE.
  if (TabCur === FETCH) return code(extract.fetch_type) === 0 ? 'DINE' : 'PACKAGE'
  return isOne(shopInfo?.self_send) ? 'SHOP' : 'PLATFORM'
}
