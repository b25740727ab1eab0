import { useScreen } from '@/platform/stack/hooks'
import { back, goHome, top } from '@/platform/stack/stack'
import { goto, goto1, rgoto } from '../fun/navigation'
import type { Url } from '../route'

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

/**
 * The ways on from this screen, for a step that follows a request or a pause: once the customer has
 * gone elsewhere, they lead nowhere.
 */
export function useWays() {
  const isOnTop = useOnTop()
  const ifOnTop = (go: (url: Url) => unknown) => (url: Url) => {
    if (isOnTop()) go(url)
  }
  return { goto: ifOnTop(goto), goto1: ifOnTop(goto1), rgoto: ifOnTop(rgoto) }
}
