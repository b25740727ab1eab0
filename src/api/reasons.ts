import type { ApiReply } from './replies'

/** What the server tells only in words: each reason with the part of its message that gives it away. */
const words = {
  noDefaultAddress: '未设置',
  noPosition: '坐标不能为空',
  tooManyQuestions: 'api请求频繁',
  belowCouponMinimum: '不满足使用金额',
  couponExpired: '优惠券已失效',
  limitReached: '限购',
  noSavingsCard: '省钱卡配置未开启',
  notIdentified: '用户未认证',
}

type Reason = keyof typeof words

/** Why the server has refused, if the app has an answer to that. */
export const reasonOf = ({ msg }: Pick<ApiReply, 'msg'>) =>
  (Object.keys(words) as Reason[]).find(reason => msg?.includes(words[reason]))

/** A tap turns a favourite on or off, and only this answer tells that it is on now. */
export const isCollected = (answer: unknown) => answer === '收藏成功'
