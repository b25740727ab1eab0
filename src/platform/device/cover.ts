import { shallowRef, type Component } from 'vue'
import { busy, showToast } from '../dialog/dialog'
import { top } from '../stack/stack'
import { isOffline, noLine } from './network'

/** A temporary full-screen view above the app, such as the place picker or a picture preview. */
interface Cover {
  view: Component
  props: object
  close: (result?: unknown) => void
}

export const cover = shallowRef<Cover>()

/**
 * Shows a view above the app. Resolves with its result, or undefined if the customer dismisses it or leaves
 * before it has loaded.
 */
export async function showCover<Result>(
  load: () => Promise<{ default: Component }>,
  props: object,
): Promise<Result | undefined> {
  const screen = top.value
  const loading = load()
  // What the phone has already opens without a flicker.
  const moment = new Promise<void>(resolve => setTimeout(resolve, 150))
  const { default: view } = await Promise.race([loading, moment])
    .then(loaded => loaded ?? busy('加载中...', () => loading))
    .catch(error => {
      showToast(isOffline() ? noLine : '没有打开，请重试')
      throw error
    })
  if (top.value !== screen) return undefined
  cover.value?.close()
  return new Promise(resolve => {
    cover.value = {
      view,
      props,
      close(result) {
        cover.value = undefined
        resolve(result as Result | undefined)
      },
    }
  })
}
