import { code, isOne, same } from '@/common/values'
import { t } from '@/locales'
import type { Code } from '@/store/types'

export interface SignInDay {
  /** 1 signed in, -1 missed, any other value still to come. */
  is_sign: Code
  is_current?: boolean | Code
  /** The day's reward in whole points, unlike all other amounts here. */
  balance: Code
}

interface SignInState {
  user_id: Code
  /** Points in thousandths. */
  balance: Code
  /** The days signed in without a break. */
  continuity_day?: Code
  today_is_sign_in?: boolean | Code
  sign_in_data?: SignInDay[] | null
}

/** An extra reward for signing in on so many days without a break. */
export interface StreakReward {
  day: Code
  /** "balance" for points, any other value for a coupon. */
  type: string
  /** Points in thousandths. */
  amount?: Code
  coupons?: { name: string }[] | null
  /** What the server has noted about this reward. Only the first entry counts. */
  logs?: { id: Code; status: Code }[] | null
}

interface SignInConfig {
  continuity_config?: StreakReward[] | null
}

declare module '@/api/replies' {
  interface Replies {
    '/market_sign_in/userDetail': SignInState | null
    '/market_sign_in/getConfig': SignInConfig | null
    '/market_sign_in/signInLogs': {
      data?: { day_reward: Code; createtime_text: string }[] | null
    } | null
  }
}

/** How far a customer is with a reward, and the log to claim it by once it has been earned. */
export function claimOf({ logs }: Pick<StreakReward, 'logs'>) {
  const log = logs?.[0]
  if (!log) return { caption: '未达成' }
  if (isOne(log.status)) return { caption: t('yiLingQu') }
  return { caption: '领取', log_id: code(log.status) === 0 ? log.id : undefined }
}

/** The rewards as they are after a claim, until the server tells. */
export const withClaimed = (config: SignInConfig | null | undefined, log_id: Code) => ({
  ...config,
  continuity_config: config?.continuity_config?.map(reward =>
    same(reward.logs?.[0]?.id, log_id) ? { ...reward, logs: [{ id: log_id, status: 1 }] } : reward,
  ),
})
