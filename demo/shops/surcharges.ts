export interface Surcharge {
  name: string
  /** Whether the surcharge applies to deliveries by the platform or by the shop. */
  for: 'platform' | 'merchant'
  options: [name: string, yuan: number][]
}

/** What a buyer has to choose besides the goods, as the checkout gets it. */
export const surchargesOf = (shop: number, surcharges: Surcharge[] = []) =>
  surcharges.map(({ name, for: type, options }, index) => ({
    id: shop * 10 + index,
    name,
    open: 1,
    type,
    subs: options.map(([n, p], i) => ({ i: i + 1, n, p })),
  }))
