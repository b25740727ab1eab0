import { computed, ref, watch, watchEffect } from 'vue'
import { agreed, need } from '@/common/action'
import { goto, saveData } from '@/common/fun'
import { useShown, useVisit } from '@/common/screen'
import { isOne, same } from '@/common/values'
import { showToast } from '@/platform/dialog/dialog'
import { home, type Path } from '@/platform/stack/routes'
import { top } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import { hasChoices, isCartClosed, needsPicker, type Goods } from '../goods'
import { countPrice } from './bar'
import { useCounts } from './counts'
import { inPockets } from './in-pockets'
import { usePickerOpening } from './picker/opening'
import { repacked, usePockets } from './pockets'
import type { CartProfile } from './profile'
import { usePurchase, type CartHost } from './purchase'
import { useSettlement } from './settlement'
import { cartsOf } from './store'
import { linesOf, pieces, subtotalPrice } from './totals'

const shopScreens: Path[] = ['/pages/shop/shop', '/pages/shop/shop-proxy']

export interface CartScreen extends CartHost {
  /**
   * On the goods screen, the buy button opens the shop while the cart is below the minimum order.
   */
  from?: 'goodsDetail'
  /** Opens the cart list at once. */
  showCartList?: boolean
  /** Goes to the home screen when all carts are empty. */
  emptyGotoIndex?: boolean
  /**
   * Opens the picker for required goods that have options. Where it is missing or gives undefined,
   * the customer is led to their category.
   */
  requiresGoodAdd?: (goodsId: Code) => unknown
  /** Scrolls the menu to a required category. A screen without a menu opens the shop there. */
  jumpCate?: (cateId: Code) => void
}

/**
 * The cart of a screen's shop, shared by the screen, the cart bar and the cart list. `plus` puts goods
 * into it (purchase.ts) and `settlement` takes it to the checkout (settlement.ts). It uses pockets
 * once the shop turns out to have them.
 */
export function useCart(kind: CartProfile, screen: CartScreen) {
  const carts = cartsOf(kind.storage)
  const shown = useShown()
  const entry = computed(() => carts.of(screen.shop_id()))
  watchEffect(() => {
    if (!shown.value || !Number(screen.shop_id())) return
    saveData('curShop', screen.shop_id())
    saveData('shoppingCartCount', pieces(linesOf(entry.value)))
  })
  watchEffect(() => {
    if (screen.emptyGotoIndex && shown.value && !carts.list.value.length) goto(home)
  })

  const hasPockets = computed(() => isOne((screen.shop() ?? entry.value)?.open_car_pocket))
  const profile = computed(() => (kind.mayHavePockets && hasPockets.value ? inPockets(kind) : kind))
  const { pocketIndex, ...pockets } = usePockets(entry)
  watch(
    [entry, screen.shop, shown],
    ([cart, shop, isShown]) => {
      const fitted = isShown && cart && shop && repacked(cart, shop, profile.value.hasPockets)
      if (fitted) carts.keep(subtotalPrice(fitted, profile.value))
    },
    { immediate: true },
  )

  const { init_shop, ...purchase } = usePurchase(profile, screen, pocketIndex)
  const { isCollecting } = purchase
  const picker = usePickerOpening(profile, init_shop)
  const shopInfo = computed(() => entry.value ?? screen.shop())
  const isClosed = computed(() => Boolean(shopInfo.value && isCartClosed(shopInfo.value)))

  const showShoppingCartList = ref(false)
  watch(entry, now => {
    if (!now) showShoppingCartList.value = isCollecting.value = false
  })

  function openShoppingCartList() {
    if (entry.value && !isClosed.value) showShoppingCartList.value = !showShoppingCartList.value
  }
  if (screen.showCartList) openShoppingCartList()

  function openShop() {
    const { route, query } = top.value!
    const isThere = shopScreens.includes(route.path) && same(query.shop_id, screen.shop_id())
    if (!isThere) profile.value.openShop(screen.shop_id())
  }

  function jumpCate(cateId: Code) {
    // The open cart list would cover the category.
    showShoppingCartList.value = false
    if (screen.jumpCate) screen.jumpCate(cateId)
    else profile.value.openShop(screen.shop_id(), cateId)
  }

  const visit = useVisit()
  const complete = () => visit(carts.complete(screen.shop_id()))

  const settlement = useSettlement(profile, {
    shopInfo: () => shopInfo.value,
    complete,
    cart: () => entry.value,
    add: purchase.add,
    choose: ({ id, cate_id = 0 }) => screen.requiresGoodAdd?.(id) ?? jumpCate(cate_id),
    jumpCate,
    goOnShopping: () => screen.from === 'goodsDetail' && openShop(),
    openCheckout(cart) {
      if (!profile.value.keepsListOpen) showShoppingCartList.value = false
      profile.value.openCheckout(cart)
    },
  })

  async function emptyShoppingCart_shop() {
    need(entry.value, '清空失败！')
    const { id, name } = entry.value
    await agreed(`确定要清空「${name}」的商品吗？`, { title: '友情提醒:' })
    need(carts.of(id), '清空失败！')
    carts.remove(id)
    showToast('清空完成')
  }

  return {
    ...purchase,
    ...picker,
    ...pockets,
    ...useCounts(() => entry.value),
    profile,
    entry,
    shopInfo,
    isClosed,
    bar: computed(() => countPrice(entry.value, profile.value, isClosed.value)),
    showShoppingCartList,
    openShoppingCartList,
    openShop,
    complete,
    settlement,
    emptyShoppingCart_shop,
    plus: (goods: Goods) =>
      needsPicker(goods) ? picker.showSpecsWindow(goods) : purchase.add(goods),
    /**
     * Goods with options may be on several lines, so the cart list opens for the customer to pick
     * one.
     */
    minus: (goods: Goods) => (hasChoices(goods) ? openShoppingCartList() : purchase.move(goods)),
  }
}

export type ShoppingCart = ReturnType<typeof useCart>
