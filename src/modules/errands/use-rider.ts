import { goto } from '@/common/fun'
import { take } from '@/common/hand-over'
import { onShow, useSheet } from '@/common/screen'
import { same } from '@/common/values'
import type { Context } from './context'
import { roundedYuan } from './options'
import type { RiderSkill, SelectRiderInfo } from './records'
import { mayChooseRider, type ErrandDraft } from './state'

/** Another runner has other skills, so the tip begins anew. */
export function takeRider({ chosen }: ErrandDraft, rider: SelectRiderInfo) {
  Object.assign(chosen, { rider, skill: undefined })
  chosen.values.tips = 0
}

/** The runner whom the customer wants, and the skill that they ask of them. */
export function useRider({ errand, change }: Context) {
  function initSelectRiderInfo(rider: SelectRiderInfo) {
    if (!same(rider.uid, errand.chosen.rider?.uid)) return change(now => takeRider(now, rider))
  }

  onShow(() => {
    // Before the form is there, nobody knows whether it offers a choice.
    if (errand.typeInfo && !mayChooseRider(errand)) return
    const rider = take('selectRiderInfo')
    if (rider?.uid) initSelectRiderInfo(rider)
  })

  return {
    skills: useSheet(),
    changeRider: () => goto('/pagesRider/rider-select'),
    closeSelsectRider: () => initSelectRiderInfo({}),
    checkedSkill: (skill: RiderSkill) =>
      change(({ chosen }) => {
        chosen.skill = skill
        chosen.values.tips = roundedYuan(skill.fee)
      }),
  }
}
