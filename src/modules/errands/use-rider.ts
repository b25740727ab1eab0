import { goto } from '@/common/fun'
import { take } from '@/common/hand-over'
import { onShow, useSheet } from '@/common/screen'
import { same } from '@/common/values'
import type { Context } from './context'
import { roundedYuan } from './options'
import type { RiderSkill, SelectRiderInfo } from './records'
import { fixedFee, mayChooseRider, type ErrandDraft } from './state'

/** Another runner has other skills, so the tip begins anew with what the parcels cost. */
export function takeRider(errand: ErrandDraft, rider: SelectRiderInfo) {
  errand.selectRiderInfo = rider
  errand.checkedRiderSkill = undefined
  errand.submit_data.tips = fixedFee(errand)
}

/** The runner whom the customer wants, and the skill that they ask of them. */
export function useRider({ errand, change }: Context) {
  function initSelectRiderInfo(rider: SelectRiderInfo) {
    if (!same(rider.uid, errand.selectRiderInfo.uid)) return change(now => takeRider(now, rider))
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
      change(errand => {
        errand.checkedRiderSkill = skill
        errand.submit_data.tips = roundedYuan(Number(skill.fee) + fixedFee(errand))
      }),
  }
}
