import type { Code } from '@/store/types'
import { unpaidWord } from '../payment'
import type { Board } from './board'
import type { Post } from './records'

type Tone = 'waiting' | 'live' | 'over'

export type StatusWord = [text: string, tone: Tone]

type Words = Partial<Record<number, StatusWord>>

export const statusObj: Words = {
  0: ['待支付', 'waiting'],
  10: ['待审核', 'waiting'],
  20: ['审核通过', 'live'],
  40: ['已失效', 'over'],
  50: ['用户取消', 'over'],
  60: ['用户下架', 'over'],
  70: ['管理员下架', 'over'],
}

/** Every board has a status of its own for posts that have failed their review. */
export function statusWord(board: Board, { id, status }: Post): StatusWord | undefined {
  if (status === 0) return [unpaidWord(board.payment, id), 'waiting']
  return status === board.refused ? ['审核不通过', 'over'] : statusObj[status]
}

export const taskStatusObj: Words = {
  0: ['待支付', 'waiting'],
  10: ['待接单', 'waiting'],
  20: ['已接单', 'live'],
  25: ['已完成待确认', 'live'],
  30: ['已完成', 'live'],
  99: ['系统取消', 'over'],
  100: ['用户取消', 'over'],
  101: ['未接单退款', 'over'],
  102: ['已接单退款', 'over'],
}

/** How far the refund of a task has come. */
export const refundStatusObj: Partial<Record<number, string>> = {
  10: '申请退款中',
  11: '同意退款',
  12: '拒绝退款',
}

export interface StatusTab {
  title: string
  /** A code, or several joined by commas. The empty one stands for all. */
  status: Code
}

export const statusTabs = (words: Words, codes: number[]): StatusTab[] =>
  codes.map(status => ({ title: words[status]![0], status }))
