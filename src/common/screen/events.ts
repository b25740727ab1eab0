import { onUnmounted } from 'vue'
import { events, once, type AppEvents } from '@/platform/events'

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
