import { shallowReactive, shallowReadonly } from 'vue'
import { busy, need } from '@/common/action'

interface Pricing<State> {
  /** Asks for the order's price and writes it into the draft. */
  price: (draft: State, isLast: () => boolean) => Promise<unknown>
  /** Removes the price after a change that failed half way, which it may no longer match. */
  dropPrice: (draft: State) => void
}

export interface Submission {
  /** Throws if the order can't be sent as it is. It runs before and after the confirmation. */
  check: () => void
  /** Throws if the customer says no. Slow preparations, such as uploads, belong here too. */
  confirm: () => Promise<unknown>
  /** Must read the order before it waits for anything, because a later change goes unnoticed. */
  send: () => Promise<unknown>
}

/**
 * An order that the customer is putting together. Everybody can read it, but it is written only
 * inside `change`, which prices it afterwards. So the order that is sent is the one whose price is
 * shown. `Free` names the fields that have no effect on the price, such as a remark.
 */
export function useDraft<State extends object, Free extends keyof State>(
  initial: State,
  { price, dropPrice }: Pricing<State>,
) {
  const draft = shallowReactive(initial) as State
  let queue: Promise<unknown> = Promise.resolve()
  let begun = 0
  let ended = 0

  /**
   * Changes run one after another, so that a slow reply never lands in a later change. Only the
   * last of a row is priced. An edit must not wait for the customer or for another change.
   */
  function change(edit?: (draft: State) => unknown, indicator = '计算中...') {
    const turn = ++begun
    const isLast = () => turn === begun
    const done = queue.then(async () => {
      try {
        await edit?.(draft)
        if (isLast()) await price(draft, isLast)
      } catch (error) {
        dropPrice(draft)
        throw error
      } finally {
        ended = turn
      }
    })
    queue = done.catch(() => undefined)
    return busy(indicator, () => done)
  }

  async function submit({ check, confirm, send }: Submission) {
    // A toast can take the indicator's place, and with it the mask over the button.
    if (ended < begun) return busy('计算中...', () => queue)
    const seen = begun
    check()
    await confirm()
    need(seen === begun, '订单有变动，请确认后重新提交')
    check()
    await send()
  }

  return {
    order: shallowReadonly(draft) as Readonly<State>,
    change,
    set: (fields: Partial<Pick<State, Free>>) => void Object.assign(draft, fields),
    submit,
  }
}
