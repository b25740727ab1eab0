import { give, type HandOvers } from '@/common/hand-over'
import { isOne } from '@/common/values'
import type { Code } from '@/store/types'
import { chooseOwnRider, useErrandChoices, type RiderSkill } from '../errands'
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

/**
 * A runner who is chosen for an errand's form belongs to that errand. Any other is for the next order, and both
 * checkouts read the choice when they show again.
 */
export function useChosenRider(errand?: HandOvers['riderErrand']) {
  const choices = errand && useErrandChoices(errand)
  return (uid: Code, name: string, profile?: RiderProfile | null) => {
    const rider = { uid, name, skillList: profile?.skills ?? [] }
    if (choices) chooseOwnRider(choices.value, rider)
    else give('selectRiderInfo', rider)
  }
}
