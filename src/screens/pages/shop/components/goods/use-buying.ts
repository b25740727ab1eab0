/*
 * Decides what a tap on the goods screen's buy buttons does, using the goods, shop and groups that
 * `useGoods` has loaded. Ordinary goods go to the channel's cart, and goods marked for a deal go
 * to a separate deal cart; counts shown on the screen draw on these carts. A bargain takes its own
 * path, by way of a confirmation and a request, to its task page.
 */
import { computed, ref } from 'vue'
import { bargainCreateOpen } from '@/api/api-list'
import { agreed, need, signedIn, submitted, useAction } from '@/common/action'
import { goto } from '@/common/fun'
import { dealOf } from '@/common/fun/marketing-goods'
import { route } from '@/common/route'
import { useVisit } from '@/common/screen'
import { code, isOne, same } from '@/common/values'
import { cartsOf, dealCart, useCart, type CartScreen } from '@/modules/cart'
import type { Channel } from '@/modules/channel'
import { hasCart, stateWord } from '@/modules/goods'
import { markedFor, needsSize, type Wish } from '@/modules/goods-page'
import type { Code } from '@/store/types'
import type { useGoods } from './use-goods'

const bargainTask = (bargain_open_id: Code) =>
  goto(route('/pagesBargain/bargain-task', { bargain_open_id }))

/** What the buy buttons of the goods screen do. */
export function useBuying(
  channel: Channel,
  { good_id, goodsInfo, shopInfo, groups, load }: ReturnType<typeof useGoods>,
) {
  const screen: CartScreen = {
    from: channel.isPlain ? undefined : 'goodsDetail',
    // Functions, so the carts read the present shop each time; it may not have loaded when they
    // are made.
    shop_id: () => goodsInfo.value?.shop_id ?? 0,
    shop: () => shopInfo.value,
  }
  const cart = useCart(channel.cart, screen)
  const deal = useCart(dealCart(channel.cart), screen)

  const visit = useVisit()
  const showGroupList = ref(false)
  const showChoiceGroup = ref(false)

  /** Groups can be joined even when the goods themselves are sold out. */
  const showCart = computed(() => {
    if (channel.isPlain) return true
    const [goods, shop] = [goodsInfo.value, shopInfo.value]
    const hasGroups = goods && dealOf(goods) === 'groupon' && groups.grouponList.value.length > 0
    // Status 0 is enough for the goods; with another status, at least one waiting group is needed.
    // Either way the shop must have loaded and have a cart.
    return Boolean(shop && hasCart(shop) && goods && (code(goods.status) === 0 || hasGroups))
  })

  async function addShoppingCart(wish: Wish = {}) {
    showGroupList.value = false
    await signedIn()
    groups.showJoinGrouponModal.value = false
    // Read only after the sign-in, during which the goods may have been replaced.
    const goods = goodsInfo.value
    // Other goods may have been chosen, which are still on their way.
    const isThere = goods && shopInfo.value && same(goods.id, good_id.value)
    need(isThere, '商品还在加载，请稍候')
    need(showCart.value, stateWord(shopInfo.value) || '该商品暂不能购买')
    // Without a needed size nothing is added; the choice opens, and a later call with a fuller
    // wish goes on.
    if (needsSize(goods, wish)) {
      showChoiceGroup.value = true
      return
    }
    showChoiceGroup.value = false
    const marked = markedFor(goods, wish, groups.joinable.value)
    // Getting the very same object back means that no deal was marked, so the goods go to the
    // ordinary cart.
    if (marked === goods) return cart.plus(goods)
    // Emptied for this shop first, so that goods of an earlier deal aren't bought along with
    // these.
    cartsOf('dealCart').remove(shopInfo.value!.id)
    await deal.plus(marked)
  }

  const createBargain = useAction(async () => {
    await signedIn()
    const { id, minutes, bargain_open } = goodsInfo.value!.bargain!
    // A bargain that is already running is opened without asking or beginning another.
    if (isOne(bargain_open?.status)) return bargainTask(bargain_open!.id!)
    await agreed(`确定发起砍价吗，确认后任务正式开始，请在${minutes}分钟内购买`)
    // The goods then know of the bargain, even if the reply was lost, and it isn't begun twice.
    const begin = () => bargainCreateOpen({ bargain_good_id: id }).finally(() => void load())
    const begun = await visit(submitted(begin, ''))
    if (begun?.id) bargainTask(begun.id)
  })

  return {
    cart,
    deal,
    showCart,
    showGroupList,
    showChoiceGroup,
    goodCount: computed(() => cart.select_goods.get(String(goodsInfo.value?.id)) ?? 0),
    coming: computed(() => {
      // Adds up both carts, since the same goods may be on their way into either.
      const goods = goodsInfo.value
      return goods ? cart.coming(goods) + deal.coming(goods) : 0
    }),
    canBuy: computed(() => channel.canBuy(goodsInfo.value, shopInfo.value)),
    addShoppingCart,
    moveShoppingCart: () => goodsInfo.value && cart.minus(goodsInfo.value),
    createBargain,
  }
}

export type Buying = ReturnType<typeof useBuying>
