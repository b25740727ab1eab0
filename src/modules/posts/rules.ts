import { need } from '@/common/action'
import { saveData } from '@/common/fun'
import { same } from '@/common/values'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import type { Board } from './board'
import type { CampusIndexInfo } from './replies'

declare module '@/platform/storage' {
  interface Stored {
    /** Who may not publish on the campus board. Kept from the last visit to its tab. */
    campusBlackList: { uid: Code }[]
    /** The stickers for quick comments, kept likewise. */
    faceList: string[]
  }
}

/** Stores what the campus board's other screens go by. */
export function keepCampusRules({ face_list, black_list, setting }: CampusIndexInfo) {
  saveData('faceList', face_list ?? '')
  saveData('campusBlackList', black_list ?? '')
  saveData('campusSetting', {
    openRequireAvatar: setting?.open_require_avatar,
    openRequireGender: setting?.open_require_gender,
    openRequireNickname: setting?.open_require_nickname,
  })
}

/** Ends the action for customers whom the board has barred. */
export function mayPublish({ rules }: Board) {
  const { uid } = useStore().userInfo
  const isBarred = rules?.barred().some(barred => same(barred.uid, uid))
  need(!isBarred, '你已被拉黑，请联系站长处理')
}
