import { onShow, useEvent } from '@/common/screen'
import type { Code } from '@/store/types'
import type { Address } from './address'

declare module '@/platform/events' {
  interface AppEvents {
    /** The customer has changed a saved address or, if there is no `now`, removed it. */
    addressChanged: { id: Code; now?: Address }
  }
}

/**
 * For an order that goes to a saved address: the customer may correct or remove that one in the
 * address book, and come back without choosing any. `follow` is called once they are back.
 */
export function useAddressBook(follow: (id: Code, now?: Address) => unknown) {
  const changed = new Map<Code, Address | undefined>()
  useEvent('addressChanged', ({ id, now }) => void changed.set(id, now))
  onShow(() => {
    const changes = [...changed]
    changed.clear()
    for (const [id, now] of changes) follow(id, now)
  })
}
