import { useScreen } from '@/platform/stack/hooks'
import { back, goHome, top } from '@/platform/stack/stack'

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
