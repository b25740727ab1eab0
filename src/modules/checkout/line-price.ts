import { reducedPrice, type CartLine, type ShownPrice } from '../cart'
import type { Checkout } from './state'

/** The unit price shown for a line, with its discount rate and purchase limit. */
export function linePrice(line: CartLine, { entry, priceErrAllData }: Checkout): ShownPrice {
  // The bill has a row for the bargain discount, so the goods show their full price.
  const bargained = Number(priceErrAllData.discounts?.bargain_discount) > 0
  const hidesDeal = entry.deals.includes('bargain') && bargained
  return hidesDeal ? { amount: line.original_total_price } : reducedPrice(line)
}
