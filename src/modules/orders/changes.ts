import { events } from '@/platform/events'
import type { Code } from '@/store/types'

/** A takeaway order or an errand. Their ids are counted apart. */
export interface OrderKey {
  kind: 'order' | 'run'
  id: Code
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A request to change this order was answered, or its answer was lost. */
    orderChanged: OrderKey
  }
}

/**
 * Sends a request to change an order. All that show the order then read it again, also after a
 * refusal: mostly the order has moved on, and no longer allows what they offer.
 */
export const changing = <T>(order: OrderKey, request: Promise<T>) =>
  request.finally(() => events.emit('orderChanged', order))
