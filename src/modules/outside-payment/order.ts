import { take } from '@/common/hand-over'
import { same, yuan } from '@/common/values'
import { is } from '@/platform/shape'
import type { Code } from '@/store/types'

/** A payment that another system asks for. All its fields travel on to the operator's server. */
export type OutsidePayment = Record<string, unknown> & {
  /** Cents. */
  pay_money?: Code
  platform_name?: string
  out_trade_no?: Code
}

interface OutsideOrder {
  payment: OutsidePayment
  /** The mini-program that must take the payment in place of the app. Empty if none is named. */
  payer?: string
}

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The order on the payment page, for a reload. */
    outsideOrder: OutsideOrder
  }
}

/** Cents as yuan. Anybody can write a link, so that only a whole number above 0 is an amount. */
export const priceOf = (cents: unknown) =>
  /^\d{1,12}$/.test(String(cents).trim()) && Number(cents) ? yuan(Number(cents)) : undefined

/**
 * The order that the payment page was opened with: by its address, or by another app that opened
 * this one (scene 1037). That one has passed the payment on already, so it is paid here.
 */
export function readOrder(query: Record<string, unknown>): OutsideOrder | undefined {
  const scene = take('scene')
  if (!Object.keys(query).length) {
    const data = same(scene, 1037) ? take('extraData') : undefined
    return is.record()(data) ? { payment: data as OutsidePayment } : undefined
  }
  const [isElsewhere, payer = ''] = /^appid(?::(.*))?/i.exec(String(query.source ?? '')) ?? []
  return isElsewhere ? { payment: { ...query, source: '' }, payer } : { payment: query }
}
