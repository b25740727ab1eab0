import { goto, goto_good } from '@/common/fun'
import { firstOfMany } from '@/common/rate'
import { route } from '@/common/route'
import { showToast } from '@/platform/dialog/dialog'
import { checkout, collectsPieces, handOver } from './hand-over'
import { createUuid } from './key'
import { isShowMemberDiscount, specialPrice } from './price'
import type { CartProfile } from './profile'
import { lineQuantity, pickedQuantity, plainQuantity } from './quantity'
import { lacks } from './required'
import { askAllowance, refusal, shopCap } from './special'
import { tierTip } from './tiers'
import { shopPacking } from './totals'

/** Several quick additions show only one toast. */
const dumpTips = firstOfMany(500, showToast)

/** The cart of ordinary takeaway shops. */
export const takeaway: CartProfile = {
  storage: 'shoppingCart',

  lineKey: createUuid,
  specialPrice,
  shopPacking,
  tierTip,
  memberSaving: isShowMemberDiscount,

  askAllowance,
  shopCap,
  quantity: { plain: plainQuantity, picked: pickedQuantity, line: lineQuantity },
  lacks,

  note: 'peiSongFeiLingSuan',
  tellSpecialOver: () => showToast('折扣商品库存不足，按原价购买', { duration: 3000 }),
  tellAdded(decision, goods) {
    // A price rise always gets its toast, however fast the customer taps.
    if (decision.refusedBy) showToast(refusal(decision, goods))
    else dumpTips('已加入购物车')
  },
  collectsPieces,
  handOver,
  openGoods: id => goto_good(id),
  openSimilar({ tags }) {
    const [tag] = tags ?? []
    if (tag) goto(route('/pages/shop/type_list', { tag_id: tag.id, title: tag.name }))
  },
  openCheckout: shop_id => goto(route(checkout, { shop_id })),
}
