import { isMarketingGoods } from '@/common/fun/marketing-goods'
import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import { campaignFor, campaignOf, campaigns, campaignTag } from './campaigns'
import { hasChoices, isSetMeal, type Goods } from './goods'
import { sells, type FullReduction, type Shop } from './shop'

const orderTypes: Record<string, string> = {
  1: '平台配送',
  2: '商家配送',
  3: '打包带走',
  4: '到店堂食',
  5: '物流配送',
}

/** The kinds of orders that a full reduction is limited to; empty when it holds for all. */
export function myMixinHandleOrderType(reduction?: FullReduction) {
  const types = reduction?.limit_order_types ?? []
  if (types.length === 5) return ''
  return types
    .map(type => orderTypes[type])
    .filter(Boolean)
    .join('、')
}

const isSoldOut = ({ open_good_stocks, good_stocks }: Goods) =>
  isOne(open_good_stocks) && code(good_stocks) === 0

export const isForMembersOnly = ({ shop_vip_property }: Goods, shop: Shop) =>
  isOne(shop.open_shop_vip) && !isOne(shop.is_shop_vip) && isOne(shop_vip_property?.[1])

export const isOutOfSaleTime = ({ is_sale_time, in_sale_time }: Goods) =>
  isOne(is_sale_time) && !isOne(in_sale_time)

export const myMixinIsCanBuy = (goods?: Goods, shop?: Shop) =>
  Boolean(goods?.id && shop?.id) &&
  !isSoldOut(goods!) &&
  !isForMembersOnly(goods!, shop!) &&
  code(goods!.status) === 0 &&
  !isOutOfSaleTime(goods!) &&
  sells(shop!)

/** For shops where a runner buys for the customer. */
export const myMixinIsCanBuyProxy = (goods?: Goods, shop?: Shop) =>
  Boolean(goods?.id && shop?.id) &&
  !isSoldOut(goods!) &&
  code(goods!.status) === 0 &&
  code(shop!.status) === 0

/** The price to show, before it is known what this customer pays. */
export function myMixinComputedDumoMoney(goods?: Goods) {
  if (!goods) return 0
  if (isOne(goods.is_dump)) return Number(goods.dump_money)
  return Number(dealPrice(goods) ?? goods.price)
}

export function dealPrice(goods: Goods) {
  const name = campaignOf(goods)
  if (!name || name === 'bargain') return goods.deal_price
  if (name !== 'localGroup') return campaigns[name].price(goods)
  return [goods.local_group_good, goods.local_group].find(deal => isOne(deal?.status))?.price
}

export const myMixinIsMarketingGoods = (goods?: Goods) =>
  goods !== undefined && isMarketingGoods(goods)

type Mode = 'icon' | 'default'

/** The button label for the minimum quantity; empty once the goods are in the cart. */
function startQuantity(goods: Goods, inCart: number) {
  const { dump_disabled, dump_starts, is_dump, good_starts } = goods
  if (inCart >= 1) return ''
  const isSpecial = Number(dump_starts) > 0
  if (isSpecial && !isOne(dump_disabled)) return dump_starts + t('fenQiGou')
  const isPlain = !isSpecial && !isOne(is_dump)
  return isPlain && Number(good_starts) > 0 ? good_starts + t('fenQiGou') : ''
}

const choice = (goods: Goods, inCart: number) =>
  (isSetMeal(goods) && t('xuanTaoCan')) ||
  startQuantity(goods, inCart) ||
  (hasChoices(goods) && t('xuanGuiGe')) ||
  ''

const addToCart = () => '+' + t('jiaRuGouWuChe')

/**
 * The label of the buy button, in lists ("icon") or on the goods screen. If it is empty, a stepper
 * is shown instead. `inCart` is the number of pieces in the shop's cart.
 */
export function myMixinBuyBtnName(
  goods: Goods | undefined,
  inCart: number,
  mode: Mode = 'default',
) {
  if (!goods) return addToCart()
  const campaign = campaignFor(goods)
  if (mode === 'icon') return campaign?.button(goods) ?? choice(goods, inCart)
  return choice(goods, inCart) || (campaign?.ownButton?.() ?? (inCart < 1 ? addToCart() : ''))
}

/**
 * The label of the buy button in shops where a runner buys for the customer, which have no deals.
 */
export function myMixinBuyBtnNameProxy(
  goods: Goods | undefined,
  inCart: number,
  mode: Mode = 'default',
) {
  if (!goods) return addToCart()
  return choice(goods, inCart) || (mode === 'default' && inCart < 1 ? addToCart() : '')
}

export function myMixinTagName(goods?: Goods) {
  if (!goods) return ''
  const isForNew = isOne(goods.is_new_buy) && campaignOf(goods) !== 'bargain'
  return isForNew ? '限新用户' : campaignTag(goods)
}
