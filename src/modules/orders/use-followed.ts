import { watch } from 'vue'
import type { ApiReply, PostOptions } from '@/api/service'
import { signedIn } from '@/common/action'
import { onChanged, type OrderKey } from '@/common/changes'
import { useRecord } from '@/common/loading'
import { useRepeat, useShown } from '@/common/screen'
import { same } from '@/common/values'
import { useStore } from '@/store'

interface Options<Data, T> {
  read: (data: Data) => T
  /** Whether a visitor is asked to log in before the order is asked for. */
  needsLogin?: boolean
  /** Seconds between two reloads of an order that can still change. */
  every?: number
  mayChange?: (order: T) => boolean
  /** Seconds until the server calls the order off, if nothing happens. */
  timeLeft?: (order: T) => number
}

/**
 * Loads an order, again whenever its screen is shown again, and every few seconds while it can
 * change.
 */
export function useFollowed<Data, T>(
  { kind, id }: OrderKey,
  ask: (options: PostOptions) => Promise<ApiReply<Data> | undefined>,
  {
    read,
    needsLogin = false,
    every = 30,
    mayChange = () => false,
    timeLeft = () => 0,
  }: Options<Data, T>,
) {
  const reload = (): Promise<T> => record.load('silently')
  const repeat = useRepeat(every * 1000, reload)
  /** A server that is late to cancel may keep sending a last second, which must not start a loop. */
  let asksAtZero = true

  const record = useRecord(
    async (repeats?: 'silently') => {
      // A visitor who turns back from the login finds a failed load, which can be tried again.
      if (needsLogin && !repeats) await signedIn({ showCancel: false })
      return ask({ repeats })
    },
    {
      read,
      onLoad(order) {
        if (timeLeft(order) > every) asksAtZero = true
        if (mayChange(order)) repeat.restart()
        else repeat.stop()
      },
    },
  )

  watch(useShown(), isBack => {
    const wasAsked = record.asking || record.state !== 'loading'
    // A customer who has just turned back from the login would only be asked for it again.
    if (isBack && wasAsked && useStore().userInfo.login) return reload()
  })

  // A request may be answered only after the customer has come back from its screen.
  onChanged(kind, changed => same(changed, id) && reload())

  async function timeup() {
    if (!asksAtZero) return
    asksAtZero = false
    await reload()
  }

  return { record, load: () => record.load(), reload, timeup }
}
