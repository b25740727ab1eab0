import { decode } from '@/platform/stack/url'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { code, dayText } from '../values'

interface Priced {
  price: Code
}

/** Formats thousandths of a yuan as yuan. A zero or missing price gives the number 0, not "0.00". */
export function displayPrice(value?: Code | null, spec?: Priced, extras: Priced[] = []) {
  if (!Number(value)) return 0
  const prices = [value, spec?.price ?? 0, ...extras.map(extra => extra.price)]
  return (prices.reduce((sum: number, price) => sum + Number(price), 0) / 1000).toFixed(2)
}

/** A moment in Unix seconds as YYYY-MM-DD HH:MM:SS, or a part of it. */
export function mixinDate(
  moment?: Code | null,
  withDate = true,
  withTime = true,
  withSeconds = true,
) {
  if (!moment || Number(moment) === 0) return ''
  if (Number.isNaN(Number(moment))) return String(moment)
  const at = new Date(Number(moment) * 1000)
  const date = dayText(at)
  const time = at.toTimeString().slice(0, withSeconds ? 8 : 5)
  if (!withTime) return date
  return withDate ? `${date} ${time}` : time
}

/** The same as YYYY-MM-DD, as HH:MM, or as both. */
export const dateOf = (moment?: Code | null) => mixinDate(moment, true, false)
export const clockOf = (moment?: Code | null) => mixinDate(moment, false, true, false)
export const minuteOf = (moment?: Code | null) => mixinDate(moment, true, true, false)

const dayNames: Record<string, string> = {
  1: '一',
  2: '二',
  3: '三',
  4: '四',
  5: '五',
  6: '六',
  7: '日',
  0: '日',
}

/** Formats weekdays, given as a list or as a string of digits. No days means every day. */
export function mixinGetWeek(days?: Code[] | string | null) {
  if (!days?.length) return '周一至周日'
  const names = [...days].map(day => dayNames[day])
  return '周' + names.filter(Boolean).join('、')
}

/** Converts a percentage of the price to tenths, as Chinese discounts are written: 85 gives 8.5. */
export const mixinCalcDiscountRate = (rate: Code) => Number((Number(rate) / 10).toFixed(1))

/**
 * Formats a discount such as "8.5折", from the full and the reduced price or from a percentage
 * alone.
 */
export function mixinDump(price: Code, reduced?: Code) {
  const tenths = Number(reduced) > 0 ? (Number(reduced) / Number(price)) * 10 : Number(price) / 10
  return tenths.toFixed(1) + '折'
}

/** A sales count, which operators may prefer to show in round figures. */
export function mixinNumFloorAdd(count?: Code | null) {
  const sales = String(count ?? '')
  const isExact = code(useStore().settings.sales_show_type) === 0
  if (isExact || !(Number(sales) >= 100)) return sales
  if (Number(sales) >= 9999) return '9999+'
  return sales[0] + '0'.repeat(sales.length - 1) + '+'
}

/** Removes quotes and slashes, which the server doesn't accept in forms. */
export const mixinTextFilter = (text: string) => text.replace(/["'/\\]/g, '')

/** Turns character entities such as "&nbsp;" into characters. Tags stay as they are written. */
export const decodeEntities = (text: string) =>
  new DOMParser().parseFromString(text.replaceAll('<', '&lt;'), 'text/html').body.textContent

/** Operators type line breaks as "\n". */
export const mixinSplitEnter = (text: string) => text.split(/(?:\\r)?\\n/)

export const objToUrlParams = (values: Record<string, unknown>) =>
  Object.entries(values)
    .map(pair => pair.map(part => decode(String(part))).join('='))
    .join('&')
