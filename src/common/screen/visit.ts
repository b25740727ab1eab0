import { onUnmounted } from 'vue'
import { StepEnded } from '@/api/service'

/**
 * Returns a wrapper for requests that throws `StepEnded` when the screen closes, so that the code
 * after them does not run and their loading mask is hidden.
 */
export function useVisit() {
  const ended = new Promise<never>((_, end) => onUnmounted(() => end(new StepEnded('left'))))
  ended.catch(() => undefined)
  return <T>(request: Promise<T>) => Promise.race([ended, request])
}
