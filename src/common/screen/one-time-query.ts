import { watchEffect } from 'vue'
import { rewind } from '@/platform/stack/history'
import { useScreen } from '@/platform/stack/hooks'
import { top } from '@/platform/stack/stack'
import { outsideUrl } from '../route'

/**
 * Returns a function that takes query values out of the browser's address. A reload or the forward
 * button would otherwise do again what they ask for.
 */
export function useForgetQuery(...names: string[]) {
  const screen = useScreen()
  const asked = Object.entries(screen.query)
  const others = asked.filter(([name]) => !names.includes(name))
  return () => {
    if (others.length === asked.length) return
    if (top.value === screen) rewind(0, outsideUrl(screen.route.path, Object.fromEntries(others)))
  }
}

/** Reads a query value that makes the screen do something once. */
export function useOneTimeQuery(name: string) {
  watchEffect(useForgetQuery(name))
  return useScreen().query[name]
}
