/*
 * Lists and changes the signed-in customer's favourite shops and goods. The field _ chooses the
 * action: 'all' returns a page of favourites, and other values go to changeFavourite, which
 * deletes the mark on 'remove' and sets it otherwise. Adding a shop also calls earn and
 * rewardTask, while goods bring no such extras.
 */
import { earn } from '../membership/records'
import { rewardTask } from '../points/tasks'
import { page, type Call, type Endpoints } from '../protocol/call'
import { allGoods, shops, type Good } from '../shops/catalogue'
import { opening, shownShop } from '../shops/search'
import { shopById } from '../shops/storefront'
import { signedIn } from '../users/records'
import { changeFavourite, favouritesAmong } from './records'

/** The words for goods that aren't single ones. */
const types: Record<string, string> = { GROUP: '套餐', LOCAL_GROUP: '团购' }

/**
 * Takes shop_id and type out of the good, because the app gets a nested shop and a label instead.
 * A type that isn't in types gets an empty label.
 */
function listedGood({ shop_id, type, ...good }: Good, call: Call) {
  const { id, image, title, short, monthly_sales, price, unit } = good
  const shop = shopById(call, String(shop_id))
  const { status } = opening(shop, call.operator.now())
  return {
    ...{ id, image, title, short, monthly_sales, price, unit },
    type: types[type] ?? '',
    shop: { id: shop.id, name: shop.name, is_contract: shop.is_contract, status },
  }
}

export default {
  '/my/shopFavorites': call => {
    const { operator, fields } = call
    if (fields._ === 'all') {
      const found = favouritesAmong(call, 'shops', shops(operator))
      return page(
        found.map(shop => shownShop(shop, call)),
        call,
      )
    }
    changeFavourite(call, 'shops', fields.shop_id)
    // A removal ends here, so only an 'add' reaches the two reward calls.
    if (fields._ !== 'add') return
    const { uid } = signedIn(call)
    earn(operator, shopById(call, fields.shop_id), uid, 'collect')
    rewardTask(operator, uid, 'COLLECT_SHOP')
  },

  '/my/goodFavorites': call => {
    const { operator, fields } = call
    if (fields._ !== 'all') return changeFavourite(call, 'goods', fields.good_id)
    const found = favouritesAmong(call, 'goods', allGoods(operator))
    return page(
      found.map(good => listedGood(good, call)),
      call,
    )
  },
} satisfies Endpoints
