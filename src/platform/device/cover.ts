import { shallowRef, type Component } from 'vue'
import { showToast } from '../dialog/dialog'
import { isOffline, noLine } from './network'

/** A temporary full-screen view above the app, such as the place picker or a picture preview. */
interface Cover {
  view: Component
  props: object
  close: (result?: unknown) => void
}

export const cover = shallowRef<Cover>()

/** Shows a view above the app. Resolves with its result, or undefined if the customer dismisses it. */
export async function showCover<Result>(
  load: () => Promise<{ default: Component }>,
  props: object,
): Promise<Result | undefined> {
  const { default: view } = await load().catch(error => {
    showToast(isOffline() ? noLine : '没有打开，请重试')
    throw error
  })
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
