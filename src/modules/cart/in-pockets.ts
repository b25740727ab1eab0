import { isPocketIncrease, pocketPacking } from './pockets'
import type { CartProfile } from './profile'
import { tierTip } from './tiers'

/** The same kind of cart in a shop that packs orders into pockets. */
export const inPockets = (plain: CartProfile): CartProfile => ({
  ...plain,
  hasPockets: true,

  shopPacking: pocketPacking,
  tierTip: tier => tierTip(tier, '已享'),

  specialOverDuration: 2000,
  showsAllLacks: true,
  keepsListOpen: true,

  // The pockets' titles name the fees.
  line: { ...plain.line, packing: () => 0 },
  namesShopPacking: cart => !isPocketIncrease(cart),
})
