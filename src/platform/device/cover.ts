import { shallowRef, type Component } from 'vue'
import { busy, showToast } from '../dialog/dialog'
import { holdBack, top } from '../stack/stack'
import { isOffline, noLine } from './network'

/** A temporary full-screen view above the app, such as the place picker or a picture preview. */
interface Cover {
  view: Component
  props: object
  close: (result?: unknown) => void
}

export const cover = shallowRef<Cover>()

/** Gives up the view that is loading. */
let stop = () => {}

/**
 * Shows a view above the app. Resolves with its result, or undefined if the customer dismisses it or leaves
 * before it has loaded.
 */
export async function showCover<Result>(
  load: () => Promise<{ default: Component }>,
  props: object,
): Promise<Result | undefined> {
  const screen = top.value
  // Of a double tap, the second one counts.
  stop()
  const stopped = new Promise<null>(resolve => (stop = () => resolve(null)))
  // A step back may close only the sheet that has asked for the view.
  const release = holdBack(() => {
    stop()
    return false
  })
  const loading = Promise.race([load(), stopped])
  // For a view that has loaded before, the indicator would only flicker.
  const moment = new Promise<void>(resolve => setTimeout(resolve, 150))
  const loaded = await Promise.race([loading, moment])
    .then(found => (found === undefined ? busy('加载中...', () => loading, true, stop) : found))
    .catch(error => {
      if (top.value === screen) showToast(isOffline() ? noLine : '没有打开，请重试')
      throw error
    })
    .finally(release)
  if (!loaded || top.value !== screen) return undefined
  cover.value?.close()
  return new Promise(resolve => {
    cover.value = {
      view: loaded.default,
      props,
      close(result) {
        cover.value = undefined
        resolve(result as Result | undefined)
      },
    }
  })
}
