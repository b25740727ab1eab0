export type Tone = 'waiting' | 'live' | 'over'

type Words = Partial<Record<number, [text: string, tone: Tone]>>

const common: Words = {
  0: ['待支付', 'waiting'],
  10: ['待审核', 'waiting'],
  20: ['审核通过', 'live'],
  40: ['已失效', 'over'],
  50: ['用户取消', 'over'],
  60: ['用户下架', 'over'],
  70: ['管理员下架', 'over'],
}
const refused: [string, Tone] = ['审核不通过', 'over']

/** The two boards have different codes for a post that failed its review. */
export const REFUSED = { convenience: 30, campus: 15 }

export const statusObj = {
  convenience: { ...common, [REFUSED.convenience]: refused } as Words,
  campus: { ...common, [REFUSED.campus]: refused } as Words,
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

export const refundStatusObj: Partial<Record<number, string>> = {
  10: '申请退款中',
  11: '同意退款',
  12: '拒绝退款',
}
