/*
 * Answers the membership pages of a shop for the signed-in customer. Each route takes the customer
 * from signedIn and the shop from shopWithMembers, so a shop without open_shop_vip is refused
 * before its plan, growth or changes are read.
 */
import { ledgerPage, refuse, type Call, type Endpoints } from '../protocol/call'
import { written } from '../protocol/operator'
import { shopById } from '../shops/storefront'
import { localDate, timeOf } from '../time-zone'
import { signedIn } from '../users/records'
import { planOf } from './plans'
import { changesOf, growthOf, isMember } from './records'

function shopWithMembers(call: Call) {
  const shop = shopById(call, call.fields.shop_id)
  return shop.open_shop_vip ? shop : refuse('本店未开通会员')
}

/**
 * Month 11 is December, since Date.UTC counts months from zero. The year comes from localDate, so
 * it turns with the local calendar.
 */
const endOfYear = (now: number) =>
  timeOf(Date.UTC(localDate(now).getUTCFullYear(), 11, 31, 23, 59, 59))

export default {
  '/customer2/getShopVipLimitUser': call => {
    const { uid } = signedIn(call)
    const shop = shopWithMembers(call)
    // Someone who is a member already passes even when the shop takes no more.
    if (!shop.takes_members && !isMember(call.operator, shop, uid)) refuse('本店会员名额已满')
  },

  '/customer2/getShopVipConfig': call => {
    const { operator } = call
    const { uid } = signedIn(call)
    const shop = shopWithMembers(call)
    const { val, isYearly, configs, coupons } = planOf(shop.id)
    return {
      balance: {
        amount: growthOf(operator, shop, uid),
        expire_time: isYearly ? endOfYear(operator.now()) : 0,
      },
      config: { val, diy_name: shop.shop_vip_diy_name, configs, coupon_configs: coupons },
      shop: { max_shop_vip_rate: shop.max_shop_vip_rate },
    }
  },

  '/customer2/getShopVipChange': call => {
    const { uid } = signedIn(call)
    const rows = changesOf(call.operator, shopWithMembers(call), uid)
    // Only the rows of the requested page are reshaped below; an amount of zero gets kind '2',
    // like a negative one.
    const { data, per_page } = ledgerPage(rows, call)
    return {
      per_page,
      data: data.map(({ remark, amount, time }) => ({
        remark,
        amount,
        kind: amount > 0 ? '1' : '2',
        date: written(time),
      })),
    }
  },
} satisfies Endpoints
