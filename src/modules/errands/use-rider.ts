import { goto } from '@/common/fun'
import { give, peek, take } from '@/common/hand-over'
import type { QueryOf } from '@/common/route'
import { onShow, useSheet } from '@/common/screen'
import { same } from '@/common/values'
import type { Context } from './context'
import { roundedYuan } from './options'
import type { OwnRider, RiderSkill, SelectRiderInfo } from './records'
import { mayChooseRider, type Choices, type Errand, type ErrandDraft } from './state'

/**
 * Where a choice is offered, whoever is wanted for the next order, until that is placed. Then it is again the one
 * who was chosen on the form.
 */
function wanted(errand: Errand): OwnRider {
  if (!mayChooseRider(errand)) return {}
  const next = peek('selectRiderInfo')
  const { rider = {}, checkedRiderSkill: skill, values } = errand.chosen
  const { own = { ...rider, skill, tips: values.tips } } = rider
  if (next?.uid && !same(next.uid, own.uid)) return { ...next, own }
  return next ? own : rider
}

const isWanted = (errand: Errand) => same(wanted(errand).uid, errand.chosen.rider?.uid)

/** Another runner has other skills, so the tip begins anew. */
function takeRider(chosen: Choices, { skill, tips = 0, ...rider }: OwnRider) {
  if (!same(rider.uid, chosen.rider?.uid)) {
    chosen.checkedRiderSkill = skill
    chosen.values.tips = tips
  }
  chosen.rider = rider
}

export function initSelectRiderInfo(errand: ErrandDraft) {
  if (isWanted(errand)) return
  const { chosen } = errand
  const rider = wanted(errand)
  // The next order took its runner along, but not a tip that was typed here.
  const hasSkill = rider.own || rider.skill || chosen.checkedRiderSkill
  const tips = hasSkill ? rider.tips : chosen.values.tips || rider.tips
  takeRider(chosen, { ...rider, tips })
}

/** The errand keeps the runner whom it shows, whatever else is ordered. */
export const keepRider = ({ chosen }: ErrandDraft) => delete chosen.rider?.own

/**
 * Gives an errand a runner of its own, or none. Whoever was wanted for the next order is so no more, as the
 * checkout of a shop wouldn't even show them. Only forms that already do keep them until then.
 */
export function chooseOwnRider(chosen: Choices, rider: SelectRiderInfo) {
  if (peek('selectRiderInfo')?.uid) take('selectRiderInfo')
  takeRider(chosen, rider)
}

/** The runner whom the customer wants, and the skill that they ask of them. */
export function useRider({ errand, change }: Context, { id, of }: QueryOf<'/pages/rider/form'>) {
  /** Before the form is there, nobody knows whether it offers a choice. */
  const follow = () => errand.typeInfo && !isWanted(errand) && change(initSelectRiderInfo)
  onShow(follow)

  return {
    skills: useSheet(),
    changeRider() {
      give('riderErrand', { id, of })
      goto('/pagesRider/rider-select')
    },
    closeSelsectRider: () => change(({ chosen }) => chooseOwnRider(chosen, {})),
    checkedSkill: (skill: RiderSkill) =>
      change(errand => {
        keepRider(errand)
        errand.chosen.checkedRiderSkill = skill
        errand.chosen.values.tips = roundedYuan(skill.fee)
      }),
  }
}
