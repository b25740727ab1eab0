/*
 * Turns the sale times, local deal and group meal settings of goods into lines of text for the
 * customer. The three functions don't depend on one another and only read the goods, so they can
 * be called in any order.
 */
import { isLocalDeal } from '@/common/fun/marketing-goods'
import { mixinGetWeek } from '@/common/mixin'
import { code, isOne } from '@/common/values'
import { t } from '@/locales'
import type { Settings } from '@/store/types'
import type { GoodsDetail, SaleTime } from './record'

/**
 * Days are numbered from 1 for Monday to 7 for Sunday, so day 3 is found at index 2. A number
 * outside that range is written as it came.
 */
const weekdays = ['一', '二', '三', '四', '五', '六', '日']

/** The days and hours in which goods are sold, one text for each line. No days means every day. */
export function saleTimes({ sale_times }: SaleTime): string[] {
  const { type, day, open_hours } = sale_times ?? {}
  const days = day ?? []
  const isMonthly = isOne(type)
  if (!isMonthly && code(type) !== 0) return []
  const isEveryDay = days.length === (isMonthly ? 31 : 7)
  const named = isMonthly
    ? t('meiYue') + days.join('、') + t('hao')
    : t('meiZhou') + days.map(at => weekdays[Number(at) - 1] ?? at).join('、')
  const hours = (open_hours ?? []).map(({ start_at, end_at }) => `${start_at} - ${end_at}`)
  return [...(isEveryDay ? [] : [named]), `${t('shouMaiShiJian')}:${hours.join(' ')}`]
}

/** The terms of a local group deal: a title with a text. */
export function localTerms(goods: GoodsDetail, settings: Settings): [string, string][] {
  const { local_group_good: deal, local_group_fetch_type: ways } = goods
  const isLocal = isLocalDeal(goods)
  const wayNames = (ways ?? []).map(way =>
    code(way) === 0 ? settings.platform_dinner_name : settings.platform_package_name,
  )
  // Validity is tied to the deal's own status and days, not to the type of the goods, unlike the
  // other two terms.
  const hasDays = isOne(deal?.status) && Number(deal?.effect_days) > 0
  const terms: [string, string, boolean][] = [
    [String(settings.platform_fetch_type_name), wayNames.join('/'), isLocal],
    ['有效期限', `自购买日起${deal?.effect_days}天有效`, hasDays],
    [t('keYongRiQi'), `${mixinGetWeek(deal?.limit_date)}可用`, isLocal],
  ]
  // The texts are built before it is known whether they apply, so one with a missing value in it
  // is dropped only here, along with the flag.
  return terms.filter(([, , applies]) => applies).map(([title, text]) => [title, text])
}

/** The rules of a group meal, one paragraph each. */
export function groupRules({ groupon }: GoodsDetail): string[] {
  const { people_count, minutes, group_mode, fail_mode } = groupon ?? {}
  // In mode 2 the size and the time depend on the leader's choice, so neither number is quoted.
  const isLeaders = code(group_mode) === 2
  return [
    `1. ${t('pinTuanRenShu')}${isLeaders ? '，团长选择后开团' : people_count + t('ren')}`,
    isLeaders
      ? '2.拼团时间，团长选择人数后确定'
      : `2.${t('pinTuanShiJianYouXian')}${minutes}${t('fenZhong')}`,
    isOne(fail_mode) ? '3.到时间不成团，则自动成团' : '3.到时间不成团，则自动退款',
    `4. ${t('pinTuanLiuCheng')}`,
  ]
}
