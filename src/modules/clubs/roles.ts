import { code } from '@/common/values'
import type { Code } from '@/store/types'

/** A club has one leader, who names deputies. Whoever is no member has no role at all. */
export const LEADER = 2
export const DEPUTY = 1
export const MEMBER = 0

/** By role. */
export const roleNames = ['普通成员', '副团长', '团长']

export const clubMixinHandleRole = (role?: Code | null) =>
  roleNames[code(role)] ?? roleNames[MEMBER]

/** Whether somebody in this role may change the club. A stranger's role is NaN. */
export const manages = (role: number) => role === LEADER || role === DEPUTY

/** Whether somebody who came to manage a club may do so no longer, having handed it over perhaps. */
export const isFormer = (role?: number) => role !== undefined && !manages(role)
