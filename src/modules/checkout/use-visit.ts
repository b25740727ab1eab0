import { onUnmounted } from 'vue'
import { StepEnded } from '@/api/service'

/**
 * Gives a function that waits for a request for as long as the screen is open. Once it is closed, the
 * steps that would have followed are dropped, and their mask with them.
 */
export function useVisit() {
  const ended = new Promise<never>((_, end) => onUnmounted(() => end(new StepEnded('left'))))
  ended.catch(() => undefined)
  return <T>(request: Promise<T>) => Promise.race([ended, request])
}

/** For what an order can do without: the customer has been told of the failure, and it goes on. */
export const optional = <T>(request: Promise<T>) => request.catch(() => undefined)
