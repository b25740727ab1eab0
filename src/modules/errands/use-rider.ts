import { goto } from '@/common/fun'
import { give, peek } from '@/common/hand-over'
import { onShow, useSheet } from '@/common/screen'
import { same } from '@/common/values'
import type { Context } from './context'
import { roundedYuan } from './options'
import type { RiderSkill } from './records'
import { mayChooseRider, type Errand, type ErrandDraft } from './state'

/**
 * The runner whom the customer wants for the next order, if this one offers a choice. An errand that has been
 * open for long keeps its own.
 */
const wanted = (errand: Errand) =>
  (mayChooseRider(errand) && (peek('selectRiderInfo') ?? errand.chosen.rider)) || {}

const isWanted = (errand: Errand) => same(wanted(errand).uid, errand.chosen.rider?.uid)

/** Another runner has other skills, so the tip begins anew. */
export function initSelectRiderInfo(errand: ErrandDraft) {
  if (isWanted(errand)) return
  Object.assign(errand.chosen, { rider: wanted(errand), checkedRiderSkill: undefined })
  errand.chosen.values.tips = 0
}

/** The runner whom the customer wants, and the skill that they ask of them. */
export function useRider({ errand, change }: Context) {
  /** Before the form is there, nobody knows whether it offers a choice. */
  const follow = () => errand.typeInfo && !isWanted(errand) && change(initSelectRiderInfo)
  onShow(follow)

  return {
    skills: useSheet(),
    changeRider: () => goto('/pagesRider/rider-select'),
    closeSelsectRider() {
      give('selectRiderInfo', {})
      return follow()
    },
    checkedSkill: (skill: RiderSkill) =>
      change(({ chosen }) => {
        chosen.checkedRiderSkill = skill
        chosen.values.tips = roundedYuan(skill.fee)
      }),
  }
}
