/*
 * Gathers the rules, messages and routes of the takeaway cart into one profile, so that code which
 * works on a cart can ask the profile instead of telling kinds of carts apart. Prices, packing,
 * limits and requirements are worked out in the neighbouring modules, while short messages and the
 * ways to other screens are written here. Other profiles may spread this one and replace single
 * members, as `simple` does, so a change here reaches them too.
 */
import { goto, goto_good } from '@/common/fun'
import { firstOfMany } from '@/common/rate'
import { route } from '@/common/route'
import { cents, isOne } from '@/common/values'
import { t } from '@/locales'
import { showToast } from '@/platform/dialog/dialog'
import { myMixinHandleOrderType } from '../goods'
import { checkout, collectsPieces, orderDeal } from './deal-checkout'
import { createUuid } from './key'
import { takeawayLine } from './looks'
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
  hasPockets: false,
  mayHavePockets: true,

  lineKey: createUuid,
  specialPrice,
  shopPacking,
  // The sums then leave out the shop's own fee, but still count the packing of single lines.
  hidesPacking: ({ shop_hide_packfee }) => isOne(shop_hide_packfee),
  tierTip,
  memberSaving: isShowMemberDiscount,

  askAllowance,
  shopCap,
  quantity: { plain: plainQuantity, picked: pickedQuantity, line: lineQuantity },
  judgedAtOnce: ['plain'],
  lacks,

  note: () => t('peiSongFeiLingSuan'),
  tellsSpecialOver: () => true,
  specialOverDuration: 3000,
  tellAdded(decision, goods) {
    // A price rise always gets its toast, however fast the customer taps.
    if (decision.refusedBy) showToast(refusal(decision, goods))
    else dumpTips('已加入购物车', { atFoot: true })
  },
  collectsPieces,
  orderDeal,
  showsAllLacks: false,
  keepsListOpen: false,
  openShop: (shop_id, cate_id) => goto(route('/pages/shop/shop', { shop_id, cate_id })),
  openGoods: id => goto_good(id),
  // Only the first tag is used; for a shop without tags nothing opens.
  openSimilar({ tags }) {
    const [tag] = tags ?? []
    if (tag) goto(route('/pages/shop/type_list', { tag_id: tag.id, title: tag.name }))
  },
  // Only the shop's id goes along, not the cart itself.
  openCheckout: ({ id }) => goto(route(checkout, { shop_id: id })),

  line: takeawayLine,
  namesShopPacking: ({ packfee }) => cents(packfee) > 0,
  orderTypes: myMixinHandleOrderType,
}
