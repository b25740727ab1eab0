import { useScreen } from '@/platform/stack/hooks'
import { back, goHome, top } from '@/platform/stack/stack'

/**
 * Returns a function that goes back from this screen, unless the customer has already left it. A
 * screen opened directly by its address has nothing below it and goes home instead.
 */
export function useLeave() {
  const screen = useScreen()
  return (count = 1) => {
    if (top.value === screen && !back(count)) goHome()
  }
}

/**
 * Returns whether this screen is still on top. Ask it before a step that follows by itself, such as
 * one after a toast: the customer may have gone on already.
 */
export function useOnTop() {
  const screen = useScreen()
  return () => top.value === screen
}
