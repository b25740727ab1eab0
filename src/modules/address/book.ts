import { nextTick, shallowReactive, watch } from 'vue'
import type { ApiReply } from '@/api/service'
import { unlessEnded } from '@/common/loading'
import { useEvent, useShown } from '@/common/screen'
import { events } from '@/platform/events'
import type { Code } from '@/store/types'
import type { Address } from './address'

declare module '@/platform/events' {
  interface AppEvents {
    /** The server is asked to change or remove a saved address. */
    addressChanging: Promise<unknown>
    /** The customer has changed a saved address or, if there is no `now`, removed it. */
    addressChanged: { id: Code; now?: Address }
  }
}

/**
 * Passes on a request that changes a saved address. `follow` tells the orders of its success, and none
 * is sent before that.
 */
export function changing<T>(request: Promise<ApiReply<T>>, follow: (data: T) => unknown) {
  const followed = request.then(reply => {
    if (reply.status === 1) follow(reply.data)
    return reply
  })
  events.emit('addressChanging', followed)
  return followed
}

/**
 * For an order that goes to a saved address: the customer may correct or remove that one in the
 * address book, and come back without choosing any, even before the server has answered. `follow` is
 * called once they are back. `hold` keeps the order from being sent.
 */
export function useAddressBook(
  hold: (work: () => Promise<unknown>) => unknown,
  follow: (id: Code, now?: Address) => unknown,
) {
  const shown = useShown()
  const changed = shallowReactive(new Map<Code, Address | undefined>())
  useEvent('addressChanging', request =>
    hold(async () => {
      await request.catch(unlessEnded)
      // By then the order has begun to change.
      await nextTick()
    }),
  )
  useEvent('addressChanged', ({ id, now }) => changed.set(id, now))
  watch(
    () => shown.value && changed.size > 0,
    isDue => {
      if (!isDue) return
      const changes = [...changed]
      changed.clear()
      for (const [id, now] of changes) follow(id, now)
    },
    { flush: 'post' },
  )
}
