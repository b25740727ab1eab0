import { onShow, useShown } from '@/platform/stack/hooks'

/** Returns a function that resolves when the customer sees the screen, which may be at once. */
export function useSeen() {
  const shown = useShown()
  const waiting = new Set<() => void>()
  onShow(() => {
    waiting.forEach(go => go())
    waiting.clear()
  })
  return async () => {
    if (!shown.value) await new Promise<void>(resolve => waiting.add(resolve))
  }
}
