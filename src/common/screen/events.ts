import { onUnmounted } from 'vue'
import { events, once, type AppEvents } from '@/platform/events'
import { onBack } from '@/platform/stack/hooks'

/** Listens to an app-wide event for as long as the screen or widget lives. */
export function useEvent<K extends keyof AppEvents>(
  event: K,
  run: (payload: AppEvents[K]) => unknown,
) {
  events.on(event, run)
  onUnmounted(() => events.off(event, run))
}

/**
 * For a result that comes back as an event. Each call of the returned function listens for the next
 * such event, replacing the previous listener. Listening ends when the screen closes, or when the customer
 * is back on it without a result.
 */
export function useAnswer<K extends keyof AppEvents>(event: K) {
  let stop = () => {}
  onUnmounted(() => stop())
  onBack(() => stop())
  return (run: (payload: AppEvents[K]) => unknown) => {
    stop()
    stop = once(event, run)
  }
}
