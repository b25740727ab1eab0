import { watchEffect } from 'vue'
import { rewind } from '@/platform/stack/history'
import { useScreen } from '@/platform/stack/hooks'
import { top } from '@/platform/stack/stack'
import { outsideUrl } from '../route'

/**
 * Reads a query value that makes the screen do something, and takes it out of the browser's
 * address. A reload or the forward button would otherwise do it again.
 */
export function useOneTimeQuery(name: string) {
  const screen = useScreen()
  const { [name]: value, ...others } = screen.query
  if (value === undefined) return undefined
  watchEffect(() => {
    if (top.value === screen) rewind(0, outsideUrl(screen.route.path, others))
  })
  return value
}
