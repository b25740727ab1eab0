/*
 * Defines the stored shape of a post and the small calculations around it. `draft` gives a new
 * post its blank values, which the publishing and seeding code then overrides, while `chosen` and
 * `feeOf` turn the picked durations and the reward into a price. Times are in seconds and money is
 * in cents.
 */
import { sum } from '../orders/basket'
import type { Operator } from '../protocol/operator'
import type { PostType } from './types'

/** A filled form item. */
export interface Entry {
  form_id: number
  form_name: string
  value: unknown
}

interface Comment {
  id: number
  uid: number
  content: string
  time: number
}

export interface Post {
  id: number
  type: PostType
  uid: number
  user_name: string
  contents: Entry[]
  tags: string[]
  status: number
  /**
   * 10 is open, 20 taken, 25 reported done and 30 confirmed; 100 to 102 are called off.
   */
  task_status: number
  refund_status: number
  /**
   * Newest first. The length goes into `refundId`, so entries must not be dropped.
   */
  refunds: { remarks: string; time: number }[]
  /** Who has taken the task. */
  taker?: number
  take_at: number
  /** Cents. */
  reward: number
  /** Cents, with the reward. */
  fee: number
  days: number
  topDays: number
  created_at: number
  approved_at: number
  verify_remark: string
  visits: number
  likes: number[]
  comments: Comment[]
  /** `content` is the name of a sticker. */
  stickers: Omit<Comment, 'id'>[]
  collectors: number[]
  isRemoved?: true
}

const DAY = 86_400

export const isTop = (operator: Operator, { topDays, approved_at }: Post) =>
  topDays > 0 && operator.now() < approved_at + topDays * DAY

/**
 * Id 620001 becomes 20261200620001.
 */
export const longId = ({ id }: Pick<Post, 'id'>) => 20_261_200_000_000 + id

/** The id of the last refund request. */
export const refundId = ({ id, refunds }: Post) => id * 100 + refunds.length

export const draft = (type: PostType, uid: number, created_at: number): Omit<Post, 'id'> => ({
  type,
  uid,
  user_name: '',
  contents: [],
  tags: [],
  status: 0,
  task_status: 0,
  refund_status: 0,
  refunds: [],
  take_at: 0,
  reward: 0,
  fee: 0,
  days: 0,
  topDays: 0,
  created_at,
  approved_at: 0,
  verify_remark: '',
  visits: 0,
  likes: [],
  comments: [],
  stickers: [],
  collectors: [],
})

let lastComment = 700_000
export const commentId = () => ++lastComment

/**
 * A missing or unparsable day arrives as NaN, which equals no option, so the result is undefined.
 */
export const chosen = (options: PostType['top_fee'], day: number) =>
  options.find(option => option.day === day)

/** What a post costs, in cents. */
export const feeOf = (reward: number, ...options: ({ fee: string } | undefined)[]) =>
  sum([reward, ...options.map(option => Math.round(Number(option?.fee ?? 0) * 100))])
