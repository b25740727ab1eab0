import { onUnmounted, ref, watch } from 'vue'
import { StepEnded } from '@/api/service'
import { events, once, type AppEvents } from '@/platform/events'
import { onShow, useQuery, useScreen, useShown } from '@/platform/stack/hooks'
import { back, goHome, top } from '@/platform/stack/stack'
import { useStore } from '@/store'
import './start-up/events'
import type { EntryQuery } from './start-up/events'

export {
  onBottom,
  onHide,
  onPageScroll,
  onPullDown,
  onShare,
  onShow,
  useQuery,
  useScreen,
  useShown,
} from '@/platform/stack/hooks'

/** Listens to an app-wide event for as long as the screen or widget lives. */
export function useEvent<K extends keyof AppEvents>(
  event: K,
  run: (payload: AppEvents[K]) => unknown,
) {
  events.on(event, run)
  onUnmounted(() => events.off(event, run))
}

/**
 * For an answer that comes as an event, once for each time it was asked for: gives a function that
 * waits for the next one, until the screen is closed.
 */
export function useAnswer<K extends keyof AppEvents>(event: K) {
  let stop = () => {}
  onUnmounted(() => stop())
  return (run: (payload: AppEvents[K]) => unknown) => {
    stop()
    stop = once(event, run)
  }
}

/**
 * Runs something later, unless the screen is closed before; asked for after that, it never runs. Gives a
 * function that calls it off.
 */
export function useDelay() {
  const timers = new Set<number>()
  let closed = false
  onUnmounted(() => {
    closed = true
    timers.forEach(clearTimeout)
  })
  return (milliseconds: number, run: () => unknown) => {
    if (closed) return () => {}
    const timer = window.setTimeout(() => {
      timers.delete(timer)
      run()
    }, milliseconds)
    timers.add(timer)
    return () => clearTimeout(timer)
  }
}

/**
 * Steps back from the screen, unless the customer has left it meanwhile. One that was opened by its
 * address has nothing to go back to and leads home.
 */
export function useLeave() {
  const screen = useScreen()
  return (count = 1) => {
    if (top.value === screen && !back(count)) goHome()
  }
}

/**
 * Repeats something while the screen is seen, one run at a time. A failed run doesn't end it, unless
 * `run` itself says so with false.
 */
export function useRepeat(milliseconds: number, run: () => unknown) {
  const shown = useShown()
  const delay = useDelay()
  const active = ref(false)
  let running = false
  let callOff = () => {}

  const next = () => {
    callOff()
    if (active.value && shown.value && !running) callOff = delay(milliseconds, turn)
  }
  async function turn() {
    running = true
    try {
      if ((await run()) === false) active.value = false
    } catch (error) {
      if (!(error instanceof StepEnded)) throw error
    } finally {
      running = false
      next()
    }
  }
  watch([active, shown], next)

  return {
    start: () => (active.value = true),
    /** The next run is a whole period from now, also where one was due sooner. */
    restart() {
      active.value = true
      next()
    },
    stop: () => (active.value = false),
  }
}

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
