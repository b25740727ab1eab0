import { give } from '@/common/hand-over'
import { isOne } from '@/common/values'
import type { Code } from '@/store/types'
import type { RiderSkill } from '../errands'
import type { RiderProfile } from './records'

export const riderName = (profile?: RiderProfile | null, nickName = '') =>
  profile?.realname || nickName

export const riderPhoto = (profile?: RiderProfile | null) =>
  profile?.field1 || '/fixed/buyer/common/default-avatar.png'

export const skillText = ({ name, fee }: RiderSkill) => `${name} ¥${fee}`

/** In words, whether a runner takes orders and can be reached. */
export const riderState = (isWork: unknown, isOnline: unknown) => ({
  work: isOne(isWork) ? '接单中' : '休息中',
  online: isOne(isOnline) ? '在线' : '离线',
})

/** The next order goes to this runner. Both checkouts read the choice when they show again. */
export const chooseRider = (uid: Code, name: string, profile?: RiderProfile | null) =>
  give('selectRiderInfo', { uid, name, skillList: profile?.skills ?? [] })
