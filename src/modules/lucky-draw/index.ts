import { isOne } from '@/common/values'
import type { Code } from '@/store/types'

export { useStakes } from './stakes'
export { useWheelEntry } from './entry'

export interface Prize {
  id: Code
  name?: string | null
  image?: string | null
}

/** What a draw gave. */
export interface Drawn {
  /** The prize on which the light must stop. */
  id?: Code
  name?: string | null
  is_win?: Code
  result?: { status?: Code; msg?: string } | null
}

/** A draw of the past. */
export interface WonPrize {
  prize_type?: string
  prize_info?: { image?: string; name?: string; remarks?: string } | null
  status?: Code
  created_at?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/turntable/prizes': Prize[] | null
    '/turntable/draw': Drawn | null
    '/turntable/qualifies': { total?: Code } | null
    '/turntable/myPrizes': WonPrize[] | null
  }
}

declare module '@/common/hand-over' {
  interface HandOvers {
    /** A draw whose outcome the customer has not been told yet. */
    untoldDraw: Drawn
  }
}

/** What the customer is told of a draw. The server may count one without telling what it gave. */
export function outcomeOf({ name, is_win, result }: Drawn) {
  if (!isOne(result?.status)) return result?.msg || '抽奖已完成，结果请在「奖品」中查看'
  return isOne(is_win) ? `恭喜你中奖啦！获得${name ?? ''}` : '很遗憾，未中奖，继续努力'
}
