import { give, peek } from '@/common/hand-over'

/** A round that is chosen on the home counts for every order. */
export function forgetTimes() {
  const orders = Object.entries(peek('checkoutChoices') ?? {})
  const timeless = orders.map(([key, choices]) => [
    key,
    { ...choices, times: undefined, shownLimit: undefined },
  ])
  give('checkoutChoices', Object.fromEntries(timeless))
}
