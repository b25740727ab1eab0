import { isOne } from '@/common/values'
import { t } from '@/locales'
import { dealKindOf } from './deal-kinds'
import { hasChoices, isSetMeal, type Goods } from './goods'

type Mode = 'icon' | 'default'

/** The button label for the minimum quantity; empty once the goods are in the cart. */
function startLabel(goods: Goods, inCart: number) {
  const { dump_disabled, dump_starts, is_dump, good_starts } = goods
  if (inCart >= 1) return ''
  const isSpecial = Number(dump_starts) > 0
  if (isSpecial && !isOne(dump_disabled)) return dump_starts + t('fenQiGou')
  const isPlain = !isSpecial && !isOne(is_dump)
  return isPlain && Number(good_starts) > 0 ? good_starts + t('fenQiGou') : ''
}

const choice = (goods: Goods, inCart: number) =>
  (isSetMeal(goods) && t('xuanTaoCan')) ||
  startLabel(goods, inCart) ||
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
  const deal = dealKindOf(goods)
  if (mode === 'icon') return deal?.button(goods) ?? choice(goods, inCart)
  return choice(goods, inCart) || (deal?.ownButton?.() ?? (inCart < 1 ? addToCart() : ''))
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
