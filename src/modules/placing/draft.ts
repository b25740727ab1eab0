import { computed, getCurrentScope, ref, shallowReadonly } from 'vue'
import { StepEnded } from '@/api/service'
import { busy, need } from '@/common/action'
import { dialogOpen } from '@/platform/dialog/dialog'

interface Pricing<State> {
  /**
   * Asks for the order's price and writes it into the draft. After each reply it must ask `isLast`
   * whether the order is still the one that it has asked about.
   */
  price: (draft: State, isLast: () => boolean) => Promise<unknown>
  /** Removes the price after a change that failed half way, which it may no longer match. */
  dropPrice: (draft: State) => void
}

export interface Submission {
  /** Throws if the order can't be sent as it is. */
  check: () => void
  /**
   * Asks the customer and sends the order. `assure` throws if the order has changed since `check`. Call it when all
   * else is prepared, and read the order right after it, before waiting for anything.
   */
  send: (assure: () => void) => Promise<unknown>
}

/** A state that can be read, but not written, down to its last record. */
export type Fixed<T> = T extends readonly unknown[]
  ? T
  : T extends object
    ? { readonly [K in keyof T]: Fixed<T[K]> }
    : T

/**
 * An order that the customer is putting together. Everybody can read it, but it is written only
 * inside `change`, which prices it afterwards. So the order that is sent is the one whose price is
 * shown. `set` is for what has no effect on the price, such as a remark.
 */
export function useDraft<State extends object>(draft: State, { price, dropPrice }: Pricing<State>) {
  const scope = getCurrentScope()
  const isOpen = () => !scope || scope.active
  const underWay = ref(0)
  const waiting: (() => void)[] = []
  let editing: Promise<unknown> | undefined
  let begun = 0
  let overtake = () => {}

  /** Keeps the order from being sent while `work` is under way, which may end in a change. */
  async function hold<T>(work: () => T | Promise<T>): Promise<T> {
    underWay.value++
    try {
      return await work()
    } finally {
      if (!--underWay.value) waiting.splice(0).forEach(go => go())
    }
  }

  /** Asks for what the order still lacks. */
  let lacking: (() => Promise<unknown>) | undefined

  /**
   * Asks for what the order can't be sent without. If that doesn't come, the next submission asks for it again.
   */
  const obtain = (ask: () => Promise<unknown>) =>
    hold(async () => {
      lacking = ask
      await ask()
      lacking = undefined
    })

  async function settled() {
    if (underWay.value) await new Promise<void>(resolve => waiting.push(resolve))
  }

  /** Edits run one after another, so that a slow reply never lands in a later one. */
  function apply(edit: (draft: State) => unknown) {
    const result = editing ? editing.then(() => edit(draft)) : edit(draft)
    if (!(result instanceof Promise)) return
    const own = result
      .catch(() => undefined)
      .then(() => {
        if (editing === own) editing = undefined
      })
    editing = own
    return result
  }

  /**
   * Changes the order. Of several changes in a row, only the last is priced. The next one waits until `edit` has
   * ended, so `edit` must not wait for an answer of the customer.
   */
  const change = (edit: (draft: State) => unknown = () => {}) =>
    hold(async () => {
      const turn = ++begun
      const isLast = () => turn === begun && isOpen()
      // Nobody waits for a price that doesn't count any more.
      overtake()
      const overtaken = new Promise<void>(resolve => (overtake = resolve))
      try {
        await apply(edit)
        if (isLast()) await Promise.race([price(draft, isLast), overtaken])
      } catch (error) {
        if (isLast()) dropPrice(draft)
        throw error
      }
    })

  async function submit({ check, send }: Submission) {
    // A toast can replace the indicator, and with it the mask over the form: the order may change once more.
    while (underWay.value) {
      await busy('计算中...', settled)
      // An open dialog tells why there is no price.
      if (!isOpen() || dialogOpen.value) throw new StepEnded('called off')
    }
    // An open dialog has just told that what the order lacks didn't come.
    if (lacking && dialogOpen.value) throw new StepEnded('called off')
    if (lacking) await busy('加载中...', () => obtain(lacking!))
    if (!isOpen()) throw new StepEnded('left')
    const seen = begun
    check()
    await send(() => {
      need(seen === begun, '订单有变动，请确认后重新提交')
      check()
    })
  }

  return {
    order: shallowReadonly(draft) as Fixed<State>,
    /** Whether a change, or something that may end in one, is under way. */
    isPricing: computed(() => underWay.value > 0),
    change,
    set: (edit: (draft: State) => unknown) => void edit(draft),
    hold,
    obtain,
    settled,
    submit,
  }
}
