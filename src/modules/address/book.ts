import { nextTick, ref, watch } from 'vue'
import { addressAllList } from '@/api/api-list'
import { settled } from '@/common/changes'
import { dataOf, unlessEnded } from '@/common/loading'
import { useEvent, useShown } from '@/common/screen'
import { isOne, same } from '@/common/values'
import type { Code } from '@/store/types'
import type { Address } from './address'

/** How an order knows the saved address that it goes to. */
export interface BookMark {
  id?: Code
  /** Nobody has chosen it: it was the customer's default. */
  isUsual?: boolean
}

/** The saved addresses as they are now, if the server tells them. */
export async function readBook() {
  const groups = dataOf(await addressAllList({}, { repeats: true }).catch(unlessEnded))
  return groups === null ? [] : groups?.flat()
}

/** What has become of an order's address. Where nobody chose one, another default takes its place. */
export function addressNow({ id, isUsual }: BookMark, book: Address[]) {
  const usual = isUsual && book.find(({ is_default }) => isOne(is_default))
  return usual ? { ...usual, isUsual } : book.find(entry => same(entry.id, id))
}

/**
 * For an order that goes to a saved address: the customer may correct or remove that one, and come back
 * without choosing any, even before the server has answered. `follow` is called once they are back. `hold`
 * keeps the order from being sent.
 */
export function useAddressBook(
  hold: (work: () => Promise<unknown>) => unknown,
  follow: () => unknown,
) {
  const shown = useShown()
  const isDue = ref(false)
  const wait = () =>
    hold(async () => {
      await settled('address')
      // By then the order has begun to change.
      await nextTick()
    })
  wait()
  useEvent('changing', ({ kind }) => kind === 'address' && wait())
  useEvent('changed', ({ kind }) => kind === 'address' && (isDue.value = true))
  watch(
    () => shown.value && isDue.value,
    isNow => {
      if (!isNow) return
      isDue.value = false
      follow()
    },
    { flush: 'post' },
  )
}
