/*
 * Serves the page of a shop group, found by the code in the call, with its banner and its shops.
 */
import { refuse, type Endpoints } from '../protocol/call'
import { records } from '../protocol/operator'
import { findShops } from '../shops/search'

/** Shops that the operator advertises together, by a code on posters. */
const shopGroups = records('shopGroups', () => [
  {
    id: 'late-night',
    group_name: '深夜食堂联盟',
    image_url: '/banners/late-night-barbecue.png',
    goto_url: 'page:/pages/shop/type_list?tag_id=5&title=烧烤夜宵',
    shops: [1006, 1005, 1501, 1503, 1207],
  },
])

export default {
  '/customer2/getGroupShopList': call => {
    // An unknown or absent code matches no group and is refused.
    const group = shopGroups(call.operator).find(({ id }) => id === call.fields.group_mark)
    if (!group) return refuse('店铺分组不存在')
    // These ids only select. The shops come in the order of `findShops`, and an id that it doesn't
    // return is left out without an error.
    const { shops, group_name, image_url, goto_url } = group
    return {
      info: { group_name, image_url, goto_url },
      shops: findShops(call).filter(({ id }) => shops.includes(id)),
    }
  },
} satisfies Endpoints
