import { onUnmounted } from 'vue'
import { StepEnded } from '@/api/service'
import { events, once } from '@/platform/events'
import { onShow, useQuery, useScreen } from '@/platform/stack/hooks'
import { useStore } from '@/store'
import type { EntryQuery } from '../start-up/events'
import { useDelay } from './timers'

interface EntryOptions {
  /** Takes part in the start-up however it was opened, as tab screens do. */
  always?: boolean
  /** What the start-up is told, where it is not the screen's query. */
  tell?: EntryQuery | null
  /** Loads after so many milliseconds if the start-up takes longer, and again at its end. */
  patience?: number
}

/**
 * Loads an entry screen: one opened from a shared link, or a tab, waits for the start-up. A load that
 * stopped because the customer went to log in runs once more when they come back signed in.
 */
export function enter(load: () => unknown, { always = false, tell, patience }: EntryOptions = {}) {
  const screen = useScreen()
  const query = useQuery()
  let leftToLogIn = false

  const run = async () => {
    try {
      await load()
    } catch (error) {
      if (!(error instanceof StepEnded)) throw error
      leftToLogIn = error.reason === 'goLogin'
    }
  }
  onShow(() => {
    if (!leftToLogIn || !useStore().userInfo.login) return
    leftToLogIn = false
    run()
  })

  if (!always && !query.is_share) {
    run()
    return
  }
  // A link that names no zone chooses none.
  if (query.is_share && query.zone_id) useStore().setIsHandChangeZone(true)
  events.emit('initInfo', tell === null ? undefined : (tell ?? screen.query))
  const callOff = patience ? useDelay()(patience, run) : undefined
  onUnmounted(
    once('start_index', () => {
      callOff?.()
      run()
    }),
  )
}
