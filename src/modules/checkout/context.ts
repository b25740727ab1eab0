import type { Checkout, Choices, Draft } from './state'

/** What the parts of the checkout share. */
export interface Context {
  checkout: Checkout
  /** Changes the order and prices it again. */
  change: (edit?: (draft: Draft) => unknown) => Promise<void>
  /** For choices without an effect on the price. */
  choose: (choices: Choices) => void
  set: (
    fields:
      | Pick<Draft, 'isOthers'>
      | Pick<Draft, 'payTypeValue'>
      | Pick<Draft, 'handleCouponList' | 'isAvailableCoupon'>,
  ) => void
  /** Keeps the order from being sent while something that may end in a change is under way. */
  hold: (work: () => Promise<unknown>) => Promise<unknown>
  /**
   * Waits for a request that the checkout can do without: a failure, which the request layer has
   * reported, gives undefined. It throws once the checkout has closed.
   */
  optional: <T>(request: Promise<T>) => Promise<T | undefined>
}
