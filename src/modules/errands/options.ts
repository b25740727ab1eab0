import { cents, code, isOne, same } from '@/common/values'
import type { Code } from '@/store/types'
import type { SurchargeGroup } from '../surcharges'
import type { ExpressParcel, RiderSkill, RunType, WeightRule } from './records'
import type { Choices } from './state'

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

export const toolsOf = (type?: RunType): ToolOption[] =>
  (type?.costs?.tool_cars ?? []).map(({ n, p, i, c }, index) => ({
    index,
    title: n || '-',
    value: p,
    icon: i ?? '',
    show: Boolean(c) && code(c) !== 0,
  }))

/** The surcharges on offer. Where nobody has chosen, it is the first, unless the operator says otherwise. */
export const chargesOf = (type?: RunType, chosen: Choices['surcharges'] = {}): SurchargeGroup[] =>
  (type?.costs?.customize_fee ?? [])
    .filter(({ open }) => isOne(open))
    .map(({ default_first, ...group }) => {
      const own = group.subs?.find(({ i }) => same(i, chosen[group.id]?.i))
      const isOptional = code(default_first) === 0
      const checked = own ?? (isOptional ? undefined : group.subs?.[0])
      return {
        ...group,
        isOptional,
        subs: group.subs?.map(item => ({ ...item, checked: item === checked })),
      }
    })

/** What the parcels cost, in yuan. */
export const fixedFee = (parcels: readonly ExpressParcel[]) =>
  parcels.reduce((sum, { priceRuleItem }) => sum + cents(priceRuleItem.p), 0) / 100

/** An amount in yuan with two decimals at most. */
export const roundedYuan = (amount: unknown) => cents(Number(amount) || 0) / 100

/** The entry that stands for no skill. */
export const NO_SKILL = '不需要技能'

export const hasSkill = (skill?: RiderSkill): skill is RiderSkill =>
  Boolean(skill) && skill!.name !== NO_SKILL
