/*
 * Turns the numeric status of an errand order into the words for its card, for its own screen and
 * for the headline over it, and adds a tag when money goes back. The choice is made by tables or
 * short chains of tests on `status` and `refund_status`, so a number that none of them knows ends
 * as an empty text or undefined. Nothing is kept between calls: a result depends on the order
 * passed in, the locale and, for the headline, one setting.
 */
import { code, same } from '@/common/values'
import { t, type TextKey } from '@/locales'
import type { Settings } from '@/store/types'
import { LAPSED, unpaidWord } from '../payment'
import { runnerText, runnerWord } from './kind'
import type { RunOrder } from './record'

/**
 * Has no entry for 0 and `LAPSED`, which `errandCardState` answers before it looks here, nor for
 * 102 and 103. Those two give an empty text on a plain card, while `archivedCardState` catches
 * them first.
 */
const cardStates: Partial<Record<number, TextKey>> = {
  10: 'daiQiShouJieDan',
  20: 'QSYJD',
  25: 'paiSongZhong',
  30: 'yiWanCheng',
  40: 'yiPingJia',
  100: 'WFKQX',
  101: 'WBJQX',
  104: 'CSSXYTK',
}

/** An errand's state in the few words of its card. */
export function errandCardState(order: RunOrder) {
  const { id, status, remain_takeout } = order
  if (status === 0) return unpaidWord('run', id)
  if (status === LAPSED) return unpaidWord('run', id, t('yiQuXiao'))
  // Must come before the lookup, because status 10 has an entry of its own there that would win
  // regardless of `remain_takeout`.
  if (status === 10 && code(remain_takeout) === 0) return t('CSSXTKZ')
  const key = cardStates[status]
  return key ? runnerText(order, t(key)) : ''
}

/** The same among the archived errands. */
export const archivedCardState = (order: RunOrder) =>
  isRefunded(order) ? t('yiTuiKuan') : errandCardState(order)

const isRefunded = ({ status }: RunOrder) => status === 102 || status === 103

interface RefundTag {
  text: string
  tone: 'green' | 'orange' | 'red'
  /** Leads to the refund records. */
  opens?: true
}

/** What a card says of a refund. */
export function cardRefundTag(order: RunOrder): RefundTag | undefined {
  // The order's own status outranks `refund_status`: with 102 and a `refund_status` of 10 the tag
  // is green, not orange.
  if (isRefunded(order)) return { text: t('tuiKuangChengGong'), tone: 'green' }
  if (same(order.refund_status, 10)) return { text: t('ZDTKZ'), tone: 'orange' }
  if (same(order.refund_status, 20)) return { text: t('BFTKZ'), tone: 'orange' }
  return undefined
}

/** What the errand's own screen says of a refund. */
export function refundTag({ refund_status }: RunOrder): RefundTag | undefined {
  // Tells more codes apart than the card does: 11, 12, 21 and 22 get a tag here, but none from
  // `cardRefundTag` unless the status is 102 or 103.
  switch (code(refund_status)) {
    case 10:
    case 20:
      return { text: t('tuiKuangZhong'), tone: 'orange', opens: true }
    case 11:
      return { text: t('ZDTK') + t('chengGong'), tone: 'green' }
    case 21:
      return { text: t('BFTK') + t('chengGong'), tone: 'green' }
    case 12:
    case 22:
      return { text: t('tuiKuanBeiJuJue'), tone: 'red', opens: true }
    default:
      return undefined
  }
}

type Words = (runner: string, order: RunOrder) => string

const states: Partial<Record<number, Words>> = {
  0: (_, { id }) => unpaidWord('run', id),
  10: runner => t('dengDai') + runner + t('jieDan'),
  20: runner => runner + t('yiJieDan'),
  25: runner => runner + t('paiSongZhong'),
  30: () => t('yiWanCheng'),
  40: () => t('yiPingJia'),
  [LAPSED]: (_, { id }) => unpaidWord('run', id, t('CSWZF')),
  100: () => t('ZXQXDD'),
  101: () => t('ZXQXDD'),
  104: (_, { remain_takeout }) => t(code(remain_takeout) === -1 ? 'CSSXTKZ' : 'CSSXYTK'),
}

/** The state on the errand's own screen, among its other facts. */
export const errandState = (order: RunOrder) =>
  states[order.status]?.(runnerWord(order), order) ?? ''

/** The headline over an errand. */
interface Banner {
  text: string
  /** Stands out between the text before it and the text `after` it. */
  minutes?: number
  after?: string
  /** A second line. */
  note?: string
  /** Seconds to count down at the end. */
  left?: number
}

type Headline = (runner: string, order: RunOrder, minutes: number) => Banner

const isOver: Headline = () => ({ text: `${t('dingDan')}${t('yiWanCheng')}，${t('QDXCGL')}` })
const isPaidBack: Headline = () => ({ text: t('tuiKuangChengGong') })

const headlines: Partial<Record<number, Headline>> = {
  0(_, { id, remain_time }) {
    // A missing `remain_time` becomes NaN, which fails the comparison just as 0 does, so no
    // countdown starts.
    const left = Number(remain_time)
    return left > 0
      ? { text: `${unpaidWord('run', id, t('DDWZF'))}，${t('SYSJ')}`, left }
      : { text: '' }
  },
  10(runner, { remain_takeout }, minutes) {
    // The fallback to 0 turns NaN into a usable number, since `left` is passed on unchecked when
    // `minutes` is set.
    const left = Number(remain_takeout) || 0
    const end = { note: t('DDJBZDQX'), left }
    const waiting = t('await') + runner
    // With minutes, the note and `left` are included even at 0. Without them they appear only
    // while time remains, as spreading `false` adds nothing.
    return minutes
      ? { text: waiting + t('jieDanRu'), minutes, after: t('FZWRJ'), ...end }
      : { text: waiting + t('jieDan'), ...(left > 0 && end) }
  },
  20: runner => ({ text: runner + t('yiJieDan') }),
  25: runner => ({ text: runner + t('paiSongZhong') }),
  30: isOver,
  40: isOver,
  [LAPSED]: (_, { id }) => ({ text: unpaidWord('run', id, t('WFKQX')) }),
  100: () => ({ text: t('WFKQX') }),
  101: () => ({ text: t('quXiaoDingDan') }),
  102: isPaidBack,
  103: isPaidBack,
  104: (_, __, minutes) =>
    minutes
      ? { text: t('GDDCG'), minutes, after: `${t('FZWRJ')}，${t('yiQuXiao')}` }
      : { text: t('dingDan') + t('yiQuXiao') },
}

/**
 * An absent setting becomes NaN, which is falsy, so the headlines choose their wording without
 * minutes.
 */
export const errandBanner = (order: RunOrder, { cancel_round_run_accept: minutes }: Settings) =>
  headlines[order.status]?.(runnerWord(order), order, Number(minutes)) ?? { text: '' }
