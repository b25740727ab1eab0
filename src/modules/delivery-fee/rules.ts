import { isOne, same } from '@/common/values'
import { t } from '@/locales'
import type { QueryOf } from '@/platform/stack/queries'
import type { Settings } from '@/store/types'
import type { FeeDetail } from './record'

declare module '@/store/types' {
  interface Settings {
    /** The operator's rules for the delivery fee, one a line. */
    app_priceshow?: string[] | null
    /** The operator's rules for shops that deliver by themselves. */
    app_shop_priceshow?: string[] | null
    /** The shops to which `app_shop_priceshow` doesn't apply. */
    except_shop_order_ship_ids?: Code[] | null
  }
}

/** A server sends an empty text for a list that it doesn't have. */
const listed = (value: unknown): unknown[] => [value ?? []].flat()

/** The rules in a text or a list of texts, which have one a line. */
const rulesIn = (texts: unknown) =>
  listed(texts)
    .flatMap(text => (typeof text === 'string' ? text.split(/[\r\n]/) : []))
    .filter(line => line.trim())

/** The rules by which a fee is charged, grouped by who charges it. */
export function ruleCards(
  { roads, selfSendRidefeeRules }: FeeDetail,
  query: QueryOf<'/pages/orders/settlement/deliveryPrice'>,
  settings: Settings,
) {
  const byShop = isOne(query.self_send)
  const isExcepted = listed(settings.except_shop_order_ship_ids).some(id => same(id, query.shop_id))
  const forShops = isOne(settings.open_shop_order_rule) && !isExcepted
  const usual = byShop ? forShops && settings.app_shop_priceshow : settings.app_priceshow
  const special = rulesIn(roads?.order_costs_diy_rule)
  const own = byShop && isOne(query.open_self_send_ridefee) && selfSendRidefeeRules
  return [
    { tag: t('SJSQ'), rules: rulesIn(own) },
    { tag: t('PTSQ'), rules: special.length ? special : rulesIn(usual) },
  ].filter(({ rules }) => rules.length)
}
