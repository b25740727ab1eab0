/*
 * Keeps each operator's feedback, which starts empty, and the kinds of feedback that people can
 * choose from.
 */
import { records } from '../protocol/operator'

export interface Feedback {
  id: number
  /** Visitors can give feedback too. */
  uid?: number
  type: string
  phone: string
  content: string
  images: string[]
  created_at: number
  /** What the operator has done about it. */
  dispose_contents: string
}

export const feedbacks = records('feedbacks', () => [] as Feedback[])

/**
 * createFeedback compares the type it gets with these names exactly, so renaming one makes it
 * refuse the old name.
 */
export const feedbackTypes = records('feedbackTypes', () => [
  { name: '功能异常', info: '闪退、卡顿、打不开' },
  { name: '优惠活动', info: '券、红包、活动规则' },
  { name: '配送服务', info: '送得慢、态度不好' },
  { name: '账号与支付', info: '登录、扣款、退款' },
  { name: '商家违规', info: '虚假宣传、食品安全' },
  { name: '建议与其他', info: '想要的功能和好点子' },
])
