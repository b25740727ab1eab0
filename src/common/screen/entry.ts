import { onUnmounted, ref } from 'vue'
import { SignedOut, StepEnded } from '@/api/service'
import { events, once } from '@/platform/events'
import { onBack, useQuery, useScreen } from '@/platform/stack/hooks'
import { useStore } from '@/store'
import type { EntryQuery } from '../start-up/events'
import { useDelay } from './timers'

interface EntryOptions {
  /** Waits for the start-up even when not opened from a shared link, as tab screens do. */
  always?: boolean
  /** The query passed to the start-up in place of the screen's own; null passes none. */
  tell?: EntryQuery | null
  /** If the start-up takes longer than this many milliseconds, loads then and again when it ends. */
  patience?: number
}

/** Whose login requests are sent with. */
const presentLogin = () => {
  const { login, token } = useStore().userInfo
  return login ? token : undefined
}

/**
 * Runs a screen's first load. A tab, or a screen opened from a shared link, waits for the start-up first.
 * What a missing or expired login has kept from the screen is loaded when the customer comes back with
 * another one, and nothing asks them to log in before that. Returns whether the load has begun, for lists
 * that would otherwise load by themselves.
 */
export function enter(load: () => unknown, { always = false, tell, patience }: EntryOptions = {}) {
  const screen = useScreen()
  const query = useQuery()
  const hasBegun = ref(false)
  let login: string | undefined
  let lacksLogin = false

  async function run() {
    hasBegun.value = true
    login = presentLogin()
    lacksLogin = false
    try {
      await load()
    } catch (error) {
      if (!(error instanceof StepEnded)) throw error
      lacksLogin = error instanceof SignedOut
    }
  }

  onBack(() => {
    const now = presentLogin()
    if (now && now !== login && (login || lacksLogin)) run()
  })

  if (!always && !query.is_share) {
    run()
    return hasBegun
  }
  // Only a link that names a zone counts as choosing one.
  if (query.is_share && query.zone_id) useStore().setIsHandChangeZone(true)
  events.emit('initInfo', tell === null ? undefined : (tell ?? screen.query))
  const callOff = patience ? useDelay()(patience, () => run()) : undefined
  onUnmounted(
    once('start_index', () => {
      callOff?.()
      run()
    }),
  )
  return hasBegun
}
