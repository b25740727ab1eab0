import { getData } from '@/common/fun'
import { same } from '@/common/values'
import { need } from '@/common/action'
import { useStore } from '@/store'
import type { Code } from '@/store/types'

declare module '@/platform/storage' {
  interface Stored {
    /** Who may not publish on the campus board. Kept from the last visit to its tab. */
    campusBlackList: { uid: Code }[]
    /** The stickers for quick comments, kept likewise. */
    faceList: string[]
  }
}

/** Ends the action for customers whom the campus board has barred. */
export function mayPublish() {
  const { uid } = useStore().userInfo
  const isBarred = (getData('campusBlackList') || []).some(barred => same(barred.uid, uid))
  need(!isBarred, '你已被拉黑，请联系站长处理')
}
