import { shallowRef, type Component } from 'vue'
import { showToast } from '../dialog/dialog'

/** What stands over the whole app for a moment: a map to choose from, a picture to look at. */
export interface Cover {
  view: Component
  props: object
  close: (result?: unknown) => void
}

export const cover = shallowRef<Cover>()

/** Shows a view over the app. Gives what it closes with, nothing when the customer just leaves it. */
export async function showCover<Result>(
  load: () => Promise<{ default: Component }>,
  props: object,
): Promise<Result | undefined> {
  const { default: view } = await load().catch(error => {
    showToast('没有打开，请检查网络')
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
