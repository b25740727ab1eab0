import { getGoodDump } from '@/api/api-list'
import { busy } from '@/common/action'
import { isOne } from '@/common/values'
import { t } from '@/locales'
import { showToast } from '@/platform/dialog/dialog'
import { dumpPrice } from './price'
import type { CartProfile } from './profile'
import { plainQuantity } from './quantity'
import { askAllowance, refusal, shopCap } from './special'
import { takeaway } from './takeaway'
import { linePacking } from './totals'

/**
 * The cart of the order screens, which repeats earlier orders. It works on the takeaway's carts,
 * but knows no member prices and adds goods with options as it adds plain ones.
 */
export const orderPage: CartProfile = {
  ...takeaway,

  specialPrice: dumpPrice,
  hidesPacking: () => false,
  memberSaving: () => 0,

  askAllowance: goods => askAllowance(goods, _id => busy('处理中...', () => getGoodDump({ _id }))),
  quantity: { ...takeaway.quantity, picked: plainQuantity },
  judgedAtOnce: ['plain', 'picked'],

  tellsSpecialOver: ({ dump_disabled }) => !isOne(dump_disabled),
  tellAdded(decision, goods, shop) {
    if (decision.refusedBy) return showToast(refusal(decision, goods))
    // More of a line that has missed the special price brings up the shop's cap again.
    const limit = shopCap(shop)
    const isMissed = limit && isOne(goods.is_dump) && 'dump' in goods && !goods.dump
    showToast(isMissed ? refusal({ dump: 0, refusedBy: 'shop', limit }, goods) : '已加入购物车')
  },
  collectsPieces: () => false,

  line: { ...takeaway.line, specialBadge: () => t('zhe'), packing: linePacking },
  picker: { hasStepper: false, needsTaste: true },
  orderTypes: () => '',

  withPockets: {
    tellAdded: (decision, goods) =>
      showToast(decision.refusedBy === 'goods' ? refusal(decision, goods) : '已加入购物车'),
  },
}
