import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import type { ExchangeLog } from '.'

export interface ExchangeState {
  text: string
  colour: string
  icon?: 'clock' | 'check' | 'cross'
  /** What the exchange's own screen says in place of the text. */
  headline?: string
}

const coupon: Record<number, ExchangeState | undefined> = {
  0: { text: '兑换中', colour: 'var(--text-3)', icon: 'clock', headline: '兑换中，请稍等' },
  1: { text: '兑换成功', colour: 'var(--good)', icon: 'check' },
  2: { text: '兑换失败', colour: 'var(--price)', icon: 'cross' },
}

export function stateOf({ type, good_result, third_result }: ExchangeLog) {
  if (type === 'COUPON') return coupon[code(third_result)]
  const goods: ExchangeState = isOne(good_result)
    ? { text: t('yiLingQu'), colour: 'var(--good)' }
    : { text: '待领取', colour: 'var(--price)' }
  return goods
}

/** Goods, too, can be in progress or fail, although their state doesn't tell. */
export const isInProgress = (log?: ExchangeLog | null) => code(log?.third_result) === 0
export const hasFailed = (log: ExchangeLog) => code(log.third_result) === 2
