import { code, isOne } from '@/common/values'
import { t, type TextKey } from '@/locales'
import type { Code } from '@/store/types'

/** A payment for an errand, or money that came back from one. */
interface RunIncreaseRecord {
  /** 0: a tip. Anything else is money for goods. */
  kind?: Code
  /** In yuan, signed. */
  amount?: Code
  /** 1: paid when the errand was placed. */
  first?: Code
  /** 0: not paid, 1: paid, 2: some of it came back. */
  status?: Code
  /** Why it came back. */
  message?: string | null
  created_at?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/run/increases': RunIncreaseRecord[] | null
  }
}

interface MoneyTag {
  text: TextKey
  tone?: 'green' | 'orange'
}

const paymentStates: Partial<Record<number, MoneyTag>> = {
  0: { text: 'weiZhiFu' },
  1: { text: 'ZFCG', tone: 'green' },
  2: { text: 'youTuiKuan', tone: 'orange' },
}

const isTip = ({ kind }: RunIncreaseRecord) => code(kind) === 0

function paymentTags({ first, status }: RunIncreaseRecord) {
  const state = paymentStates[code(status)]
  const tags: MoneyTag[] = isOne(first) ? [{ text: 'xiaDan' }] : []
  return state ? [...tags, state] : tags
}

/** The two lists of an errand's money: what was paid for it, and what came back. */
export const moneyTabs = [
  {
    title: '加款记录',
    status: '1,2',
    badge: (record: RunIncreaseRecord): TextKey => (isTip(record) ? 'little' : 'commodity'),
    tags: paymentTags,
  },
  {
    title: '退款记录',
    status: '',
    badge: (): TextKey => 'reduce',
    tags: (): MoneyTag[] => [{ text: 'tuiKuangChengGong', tone: 'green' }],
  },
]

export const moneyTitle = (record: RunIncreaseRecord) =>
  t(isTip(record) ? 'xiaoFei' : 'shangPinFei')
