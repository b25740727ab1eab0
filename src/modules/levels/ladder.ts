import { mixinIsTrue } from '@/common/mixin'
import type { Code } from '@/store/types'
import type { BenefitRules } from './benefits'

/** A level of the operator's membership. The rules come only when asked for with `more_field`. */
export interface Level extends BenefitRules {
  id: Code
  name: string
  /** The growth value that it takes. */
  val?: Code
  /** Whether it is the customer's. */
  current?: boolean | Code
  /** A text, shown to customers of this level. */
  expire_date?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/vip/levelList': Level[] | null
  }
}

export const levelPicture = (name: string | number) => `/fixed/buyer/vip/${name}.png`

const plain: Level = { id: 0, name: '普通会员', val: '0' }

/** The levels from the plain membership up, and the place of the customer's `own` among them. */
export function readLevels(reply: Level[] | null) {
  const levels = [plain, ...(reply ?? [])]
  const found = levels.findLastIndex(({ current }) => mixinIsTrue(current))
  const own = Math.max(0, found)
  const list = levels.map(({ id, name, val, expire_date }, index) => {
    const until = (index && index === own && expire_date) || ''
    return {
      id,
      name,
      val,
      picture: levelPicture(index),
      /** Until when the customer has this level; only their own tells. */
      until,
      /** How the customer stands to this level. */
      standing: until || (index <= own ? '已达成' : '未达成'),
    }
  })
  return { own, list, isFull: own > 0 && own === levels.length - 1 }
}

export type Levels = ReturnType<typeof readLevels>
