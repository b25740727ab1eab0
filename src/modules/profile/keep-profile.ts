import { saveProfile } from '@/api/api-list'
import { submitted } from '@/common/action'
import { changing } from '@/common/changes'
import { unlessEnded } from '@/common/loading'
import { changeProfile, getProfile } from '@/common/session'
import { same } from '@/common/values'
import { stayDuring } from '@/platform/stack/stack'
import { useStore } from '@/store'
import type { UserInfo } from '@/store/types'

/** Saves the profile on the server and in the app. `uploaded` is the path of a new avatar. */
export async function keepProfile(
  profile: Required<Pick<UserInfo, 'nick_name' | 'gender'>>,
  shownAvatar: string,
  uploaded: string,
) {
  const { uid = '' } = useStore().userInfo
  const fields = { field1: uploaded || shownAvatar, ...profile }
  const save = () => changing({ kind: 'profile', id: uid }, saveProfile(fields))
  // The change may have been made all the same.
  await stayDuring(() => submitted(save, '保存中...')).catch(failure => {
    getProfile().catch(unlessEnded)
    throw failure
  })
  // The customer may have left the form and signed out meanwhile.
  if (!same(uid, useStore().userInfo.uid)) return
  changeProfile(uploaded ? { ...profile, avatar_url: uploaded } : profile)
}
