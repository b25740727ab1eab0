import { getData, ownInTab, saveData } from '@/platform/storage'
import { isOne } from '../values'

/** Carts survive a visit only if the operator allows it, and goods of a deal never do. */
export function pruneCarts() {
  const settings = getData('settings')
  // Without stored settings the operator's choice is unknown, so the carts are kept.
  const areKept = !settings || isOne(settings.open_shopping_cart)
  const ofVisit = [
    ...(['shoppingCartProxy', 'dealCart'] as const),
    ...(areKept ? [] : (['shoppingCart', 'shoppingCartCount'] as const)),
  ]
  // Other tabs may be in the middle of a visit.
  ownInTab(...ofVisit)
  ofVisit.forEach(key => saveData(key, ''))
}
