import { unasked, type ApiReply } from '@/api/service'
import { asCustomer } from '@/common/action'
import type { OrderKey } from '@/common/changes'
import { useRecord } from '@/common/loading'
import { useRepeat } from '@/common/screen'

interface Options<Data, T> {
  read: (data: Data) => T
  /** Seconds between two reloads of an order that can still change. */
  every?: number
  mayChange?: (order: T) => boolean
  /** Seconds until the server calls the order off, if nothing happens. */
  timeLeft?: (order: T) => number
}

/** Loads an order, and again every few seconds while it can change. */
export function useFollowed<Data, T>(
  of: OrderKey,
  ask: () => Promise<ApiReply<Data> | undefined>,
  { read, every = 30, mayChange = () => false, timeLeft = () => 0 }: Options<Data, T>,
) {
  const reload = (): Promise<T> => unasked(record.load)
  const repeat = useRepeat(every * 1000, reload)
  /** A server that is late to cancel may keep sending a last second, which must not start a loop. */
  let asksAtZero = true

  const record = useRecord(asCustomer(ask, { showCancel: false }), {
    of,
    read,
    onLoad(order) {
      if (timeLeft(order) > every) asksAtZero = true
      if (mayChange(order)) repeat.restart()
      else repeat.stop()
    },
  })

  async function timeup() {
    if (!asksAtZero) return
    asksAtZero = false
    await reload()
  }

  return { record, load: () => record.load(), reload, timeup }
}
