import { mixinIsTrue } from '@/common/mixin'
import type { Code } from '@/store/types'

/** A level of the operator's membership. */
interface Level {
  id: Code
  name: string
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

const plain = { id: 0, name: '普通会员' }

/** The levels from the plain membership up, and the place of the customer's `own` among them. */
export function readLevels(reply: Level[] | null) {
  const levels: Level[] = [plain, ...(reply ?? [])]
  const found = levels.findLastIndex(({ current }) => mixinIsTrue(current))
  const own = Math.max(0, found)
  const list = levels.map(({ name, expire_date }, index) => ({
    name,
    picture: `/fixed/buyer/vip/${index}.png`,
    /** How the customer stands to this level. */
    standing: (index && index === own && expire_date) || (index <= own ? '已达成' : '未达成'),
  }))
  return { own, list }
}

export type Levels = ReturnType<typeof readLevels>
