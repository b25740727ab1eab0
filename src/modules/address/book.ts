import { nextTick } from 'vue'
import { addressAllList } from '@/api/api-list'
import { unasked } from '@/api/service'
import { settled, type RecordKey } from '@/common/changes'
import { dataOf, unlessEnded, useCatchUp } from '@/common/loading'
import { onBack, useEvent, useShown } from '@/common/screen'
import { isOne, same } from '@/common/values'
import type { Code } from '@/store/types'
import { isSaved, type Address } from './address'

declare module '@/platform/storage' {
  interface Stored {
    /** The saved address that the last meal went to. */
    lastAddress: Code
  }
}

/** The saved addresses as they are now, if the server tells them. */
export async function readBook() {
  const groups = dataOf(await addressAllList({}, { repeats: true }).catch(unlessEnded))
  return groups === null ? [] : groups?.flat()
}

/** Where an order begins whose address nobody has chosen. `last` is the one of the order before. */
export function usualIn(book: Address[], last: Code) {
  const saved = book.filter(isSaved)
  const usual = saved.find(({ is_default }) => isOne(is_default))
  return usual ?? (saved.length === 1 ? saved[0] : saved.find(({ id }) => same(id, last)))
}

/** What has become of an order's address. A fixed entry that isn't set yet may have no id. */
export const addressNow = ({ id }: { id?: Code }, book: Address[]) =>
  Number(id) ? book.find(entry => same(entry.id, id)) : undefined

/**
 * For an order that goes to a saved address: the customer may correct or remove that one, and come back
 * without choosing any, even before the server has answered. `follow` is called once they are back. `hold` keeps
 * the order from being sent.
 */
export function useAddressBook(
  hold: (work: () => Promise<unknown>) => unknown,
  follow: () => Promise<unknown>,
) {
  const shown = useShown()
  /** What has changed since the order has followed. */
  const unread = new Set<RecordKey>()
  async function renew() {
    const changed = [...unread]
    // Nothing else that fails then, such as a price, is a reason to read the book again.
    await follow().finally(() => changed.forEach(change => unread.delete(change)))
  }
  const catchUp = useCatchUp(unread, () => unasked(renew))

  const wait = () =>
    hold(async () => {
      await settled('address')
      // By then the order has begun to change.
      await nextTick()
    })
  wait()
  useEvent('changing', ({ kind }) => kind === 'address' && wait())
  useEvent('changed', change => {
    if (change.kind !== 'address') return
    unread.add(change)
    if (shown.value) catchUp(renew())
  })
  onBack(() => unread.size && catchUp(renew()))
}
