import { cents, code, isOne, same } from '@/common/values'
import type { Code } from '@/store/types'
import { chosenFee, withFee, type SurchargeGroup } from '../surcharges'
import type { ExpressParcel, RiderSkill, RunChargeGroup, RunTool, WeightRule } from './records'

/** A weight or a vehicle, with its price in yuan. */
export interface RunOption {
  /** Its place in the whole list. */
  index: number
  title: string
  value: Code
}

export interface ToolOption extends RunOption {
  icon: string
  /** False for a vehicle that is not offered. It keeps its place in the list. */
  show: boolean
}

/** Anything heavier is not carried. */
const HEAVIEST = 999

/**
 * The weights to choose from. The last rule is the price of one more kilogram, on top of the rule
 * before it.
 */
export function weightsOf(rules: readonly WeightRule[]): RunOption[] {
  const last = rules.at(-1)
  if (!last) return []
  const ranges = rules.slice(0, -1).map(({ s, e, p }, index) => ({
    title: !index && Number(s) <= 1 ? `${e} 公斤内` : `${s}-${e} 公斤`,
    value: p,
  }))
  const from = Math.trunc(Number(last.s)) || 0
  const to = Math.min(Math.trunc(Number(last.e)) || 0, HEAVIEST)
  const base = cents(ranges.at(-1)?.value)
  const singles = Array.from({ length: Math.max(to - from + 1, 0) }, (_, more) => ({
    title: `${from + more} 公斤`,
    value: (base + cents(last.p) * (more + 1)) / 100,
  }))
  return [...ranges, ...singles].map((weight, index) => ({ ...weight, index }))
}

export const toolsOf = (tools?: readonly RunTool[] | null): ToolOption[] =>
  (tools ?? []).map(({ n, p, i, c }, index) => ({
    index,
    title: n,
    value: p,
    icon: i ?? '',
    show: Boolean(c) && code(c) !== 0,
  }))

/** The surcharges on offer, with the first choice of each taken unless the operator says otherwise. */
export const chargesOf = (groups?: readonly RunChargeGroup[] | null): SurchargeGroup[] =>
  (groups ?? [])
    .filter(({ open }) => isOne(open))
    .map(({ default_first, ...group }) => ({
      ...group,
      subs: group.subs?.map((item, at) => ({
        ...item,
        checked: at === 0 && code(default_first) !== 0,
      })),
    }))

/** The offered surcharges with the customer's choices of before, and the names of those that are gone. */
export function chosenAgain(offered: SurchargeGroup[], before: readonly SurchargeGroup[]) {
  const gone: string[] = []
  const groups = before.reduce((groups, group) => {
    const chosen = group.isOwn && chosenFee(group)
    const choices = groups.find(({ id }) => same(id, group.id))?.subs
    if (chosen && choices?.some(({ i }) => same(i, chosen.i))) return withFee(groups, group, chosen)
    if (chosen) gone.push(group.name)
    return groups
  }, offered)
  return { groups, gone }
}

/** What the parcels cost, in yuan. */
export const feeOfParcels = (parcels: readonly ExpressParcel[]) =>
  parcels.reduce((sum, { priceRuleItem }) => sum + cents(priceRuleItem.p), 0) / 100

/** An amount in yuan with two decimals at most. */
export const roundedYuan = (amount: unknown) => cents(Number(amount) || 0) / 100

/** The entry that stands for no skill. */
export const NO_SKILL = '不需要技能'

export const hasSkill = (skill?: RiderSkill): skill is RiderSkill =>
  Boolean(skill) && skill!.name !== NO_SKILL
