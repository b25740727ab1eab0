import { getGoodDump } from '@/api/api-list'
import { busy } from '@/common/action'
import { isOne } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import type { CartProfile } from './profile'
import { plainQuantity } from './quantity'
import { simple } from './simple'
import { askAllowance, refusal, shopCap } from './special'

/**
 * The cart of the order screens, which repeats earlier orders. It works on the takeaway's carts,
 * but knows no member prices and adds goods with options as it adds plain ones.
 */
export const orderPage: CartProfile = {
  ...simple,

  askAllowance: goods => askAllowance(goods, _id => busy('处理中...', () => getGoodDump({ _id }))),
  quantity: { ...simple.quantity, picked: plainQuantity },
  judgedAtOnce: ['plain', 'picked'],

  tellAdded(decision, goods, shop) {
    if (decision.refusedBy) return showToast(refusal(decision, goods))
    // More of a line that has missed the special price brings up the shop's cap again.
    const limit = shopCap(shop)
    const isMissed = limit && isOne(goods.is_dump) && 'dump' in goods && !goods.dump
    showToast(isMissed ? refusal({ dump: 0, refusedBy: 'shop', limit }, goods) : '已加入购物车')
  },
  collectsPieces: () => false,

  picker: { hasStepper: false, needsTaste: true },

  withPockets: {
    tellAdded: (decision, goods) =>
      showToast(decision.refusedBy === 'goods' ? refusal(decision, goods) : '已加入购物车'),
  },
}
