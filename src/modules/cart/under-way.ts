import { shallowReactive } from 'vue'
import { StepEnded } from '@/api/service'
import { busy } from '@/common/action'
import { same } from '@/common/values'
import { modals, showModal } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import type { GoodsRecord } from '../goods'
import type { CartLine } from './records'

/** What was tapped: goods, or one line of them in the cart. */
type Tapped = GoodsRecord & Partial<Pick<CartLine, 'uuid'>>

interface Addition {
  shopId: Code
  tapped: Tapped
  pieces: number
}

/**
 * The server's failures come late, and their own report, if there is one, doesn't name the goods. The
 * customer might order without them. Whatever else ends an addition is a text that has been shown.
 */
function tellMissing({ title }: Tapped, failure: unknown) {
  if (!(failure instanceof StepEnded) || typeof failure.reason === 'string') return
  const content = `「${title}」没有加入购物车，请重新添加`
  const isTold = modals.value.some(modal => modal.content === content)
  if (!isTold) showModal({ title: '提示', content, showCancel: false })
}

/**
 * The additions that still wait for the server. All screens share them: an addition goes on when its
 * screen is left, and the cart may be settled from another one.
 */
export function createUnderWay() {
  const additions = shallowReactive(new Map<Addition, Promise<void>>())
  const to = (shopId: Code) => [...additions].filter(([one]) => same(one.shopId, shopId))

  return {
    /** Adds once the server has answered, unless the cart has been emptied meanwhile. */
    async follow<T>(addition: Addition, asking: Promise<T>, add: (answer: T) => void) {
      const adding = asking.then(answer => {
        if (additions.has(addition)) add(answer)
      })
      additions.set(addition, adding)
      try {
        await adding
      } catch (failure) {
        if (additions.has(addition)) tellMissing(addition.tapped, failure)
        throw failure
      } finally {
        additions.delete(addition)
      }
    },

    callOff(shopId: Code) {
      for (const [addition] of to(shopId)) additions.delete(addition)
    },
    callAllOff: () => additions.clear(),

    /** The pieces of some goods, or of a line, that are on their way into a shop's cart. */
    coming: (shopId: Code, { id, uuid }: Tapped) =>
      to(shopId)
        .filter(([{ tapped }]) => (uuid ? tapped.uuid === uuid : same(tapped.id, id)))
        .reduce((sum, [{ pieces }]) => sum + pieces, 0),

    /**
     * Whoever settles a shop's cart waits for this. It throws if an addition fails, so that the
     * customer notices what the order would lack.
     */
    async complete(shopId: Code) {
      const adding = to(shopId).map(([, adding]) => adding)
      if (adding.length) await busy('正在加入购物车...', () => Promise.all(adding))
    },
  }
}
