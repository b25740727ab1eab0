/*
 * Turns the price tables of one type of errand into titled groups of name, price and unit.
 * costRules picks the tables, a mapper words each row, and rule gives all rows one shape. Prices
 * pass through unchanged.
 */
import { t } from '@/locales'
import { code, isOne } from '@/common/values'
import type { Code } from '@/store/types'
import type { FeeRuleGroup, RangeRule, RunTypeCosts, ServiceFee, WeightRule } from './records'

const rule = (name: string, p: Code, unit = t('yuan')) => ({ name, p, unit })

/**
 * The first row is a flat price within its distance, later ones a price per kilometre beyond it:
 * 3000 metres read as "3.00".
 */
function rangeRule({ m, p }: RangeRule, index: number) {
  const kilometres = (Number(m) / 1000).toFixed(2)
  return index
    ? rule(t('chaoChu') + kilometres + t('gongLi'), p, `${t('yuan')}/${t('gongLi')}`)
    : rule(kilometres + t('gongLiNei'), p)
}

function weightRule({ s, e, p }: WeightRule, index: number, { length }: readonly WeightRule[]) {
  const isFree = !index && isOne(s) && code(p) === 0
  // The free case comes first, so a sole free row isn't worded as the last one, which is priced
  // per kilogram.
  const words = isFree ? '公斤不加价' : index === length - 1 ? '每公斤加' : '公斤加'
  return rule(`${s}-${e}${words}`, p)
}

const serviceRule = ({ n, d, p }: ServiceFee) => rule(d ? `${n}(${d})` : n, p)

/** The price tables of an errand in words. Those without prices are left out. */
export function costRules(costs: RunTypeCosts): FeeRuleGroup[] {
  const { delive_ranges, drive_ranges, delive_weights, tool_cars, customize_fee } = costs
  // An empty list is truthy, so its length decides the fallback.
  const ranges = drive_ranges?.length ? drive_ranges : delive_ranges
  const services = Object.entries(costs)
    .filter(([name]) => name.includes('service_bases'))
    .flatMap(([, fees]) => (fees ?? []) as ServiceFee[])
  const groups = [
    { title: t('LCSFBZ'), rules: ranges?.map(rangeRule) },
    { title: '物品重量计费', rules: delive_weights?.map(weightRule) },
    { title: '指定交通工具', rules: tool_cars?.map(({ n, p }) => rule(n, p)) },
    ...(customize_fee ?? []).map(({ name, subs }) => ({
      title: name,
      rules: subs?.map(({ n, p }) => rule(n, p)),
    })),
    { title: '其它', rules: services.map(serviceRule) },
  ]
  // Missing and empty tables both drop out here.
  return groups.filter(({ rules }) => rules?.length)
}
