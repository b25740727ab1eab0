import { isOne } from '@/common/values'
import type { Code, SpecialSetting } from '@/store/types'

type Kind = 'coupon' | 'good_fee' | 'rider_fee' | 'member_value'

/** The rules of each kind of benefit, as the operator words them. */
export type BenefitRules = { [Rules in `${Kind}_rules`]?: string[] | null }

/** What a level gives. A status of 1 stands for a kind that it has. */
type LevelRights = BenefitRules & { [Status in `${Kind}_status`]?: Code } & { level?: Code }

declare module '@/api/replies' {
  interface Replies {
    '/vip/levelDetail': { level?: LevelRights | null } | null
  }
}

const kinds: [kind: Kind, title: string, picture: number][] = [
  ['coupon', '优惠券奖励', 7],
  ['good_fee', '商品费优惠', 9],
  ['rider_fee', '配送费优惠', 6],
  ['member_value', '赠送', 10],
]

/** All kinds of benefits, with what a level has of them. */
export const benefitsOf = (
  level: LevelRights,
  { custom_recharge_name = '储值' }: SpecialSetting = {},
) =>
  kinds.map(([kind, title, picture]) => ({
    title: kind === 'member_value' ? custom_recharge_name + title : title,
    picture,
    isGiven: isOne(level[`${kind}_status`]),
    rules: level[`${kind}_rules`] ?? [],
  }))

export type Benefit = ReturnType<typeof benefitsOf>[number]
