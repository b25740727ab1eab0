import { ref, shallowRef, type Ref } from 'vue'
import { busy, signedIn, unanswered } from '@/common/action'
import { deepCopy } from '@/common/fun'
import { useVisit } from '@/common/screen'
import { showToast } from '@/platform/dialog/dialog'
import type { Goods } from '../../goods'
import { floorPrice } from '../price'
import type { CartProfile } from '../profile'
import type { Cart } from '../records'
import { handle_dump, refusal } from '../special'
import { getCurGoodsSumCount } from '../totals'
import type { Picking } from '.'

/** Opens the picker of a screen's cart. `init_shop` checks the goods and gives the shop's cart. */
export function usePickerOpening(profile: Ref<CartProfile>, init_shop: (goods: Goods) => Cart) {
  const picking = shallowRef<Picking>()
  const isPicking = ref(false)
  const visit = useVisit()

  return {
    picking,
    isPicking,

    /**
     * Asks first whether the customer gets the special price, so that the picker shows the right
     * one.
     */
    async showSpecsWindow(goods: Goods) {
      const cart = init_shop(goods)
      // The indicator must not cover the login.
      await signedIn()
      const ask = () => visit(profile.value.askAllowance(goods))
      const allowance = await busy('加载中...', ask).catch(unanswered)
      const decision = handle_dump(goods, cart, allowance, profile.value)
      picking.value = {
        goods: deepCopy(goods),
        floorPrice: floorPrice(goods, cart, decision.dump, profile.value),
        isInCart: getCurGoodsSumCount(cart, goods) > 0,
      }
      isPicking.value = true
      if (decision.refusedBy === 'goods') showToast(refusal(decision, goods))
    },
  }
}
