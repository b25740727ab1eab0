import { post, StepEnded, type ApiReply } from '@/api/service'
import { maybe } from '@/api/shapes'
import { pause } from '@/common/action'
import { getData } from '@/common/fun'
import { route } from '@/common/route'
import { busy, showToast } from '@/platform/dialog/dialog'
import { messenger, type MessengerError } from '@/platform/messenger'
import { runMode } from '@/platform/run-mode'
import { is } from '@/platform/shape'
import { vedarava } from '@/platform/vedarava'
import { useStore } from '@/store'
import type { Code } from '@/store/types'

/** What is to be paid: the record as the server gave it, with `total` in yuan. */
export interface Bill {
  total?: Code
  alipay?: Code
  [field: string]: unknown
}

export interface PaymentResult {
  isPaySuccess: boolean
  msg: unknown
}

declare module '@/api/replies' {
  interface Replies {
    '/wxpay/create': PayLink['data']
    '/recharge/getRechargeInfo': Prepaid
  }
}

/** The reply with the Alipay payment link. */
type PayLink = ApiReply<{ url?: string } | null>

/**
 * Shows the pay link as a QR code. Resolves, when the code closes, to whether the order was paid.
 */
type ShowPayCode = (url: string) => Promise<boolean>

interface Kind {
  /**
   * The field of the record that holds the amount. Kinds without it use `total`, typed by the
   * customer.
   */
  amount?: string
  fields: (bill: Bill) => object
}

const postFee: Kind = { amount: 'total_fee', fields: ({ id }) => ({ service_id: id }) }

const kinds: Partial<Record<string, Kind>> = {
  order: { amount: 'total_price', fields: ({ pay_id }) => ({ pay_id, order_id: 0 }) },
  run: { amount: 'actual', fields: ({ id }) => ({ run_id: id }) },
  increase: { fields: ({ increase_id }) => ({ increase_id }) },
  rider_give_reward: { fields: ({ id, remark }) => ({ order_id: id, remark }) },
  'social-info': postFee,
  'campus-info': postFee,
  'info-service': { fields: ({ id }) => ({ service_id: id }) },
  'info-recruit': { fields: ({ id }) => ({ recruit_id: id }) },
  'campus-task': { fields: ({ id }) => ({ task_id: id }) },
  'market-month_card': {
    amount: 'order_amount',
    fields: ({ id }) => ({ month_card_order_id: id }),
  },
  'market-member_recharge': {
    amount: 'amount',
    fields: ({ id }) => ({ member_recharge_id: id }),
  },
  'app-recharge': { fields: ({ json }) => ({ json }) },
  'offline-code': { fields: ({ id }) => ({ pay_id: id }) },
}

const starting = '正在发起支付...'
let asking = false

/**
 * Pays for something that is already ordered. Pay type 0 opens the messenger and returns "not paid"
 * at once; the order's status shows the outcome later. Any other type uses Alipay, if the screen
 * passes `showCode`.
 */
export async function pay(
  kind: string,
  record: Bill,
  payType: Code = 0,
  showCode?: ShowPayCode,
): Promise<PaymentResult> {
  const amount = record[kinds[kind]?.amount ?? 'total'] as Code
  const bill = { ...record, total: amount ?? record.total }
  if (!Number(payType) || !showCode) return appPay(kind, bill)

  if (asking) throw new StepEnded('paying')
  asking = true
  const reply = await commonWxPayment(kind, { ...bill, alipay: 1 }).finally(() => (asking = false))
  if (!reply || 'isPaySuccess' in reply) throw new StepEnded(reply)
  if (!reply.data?.url) {
    showToast('获取支付链接失败')
    throw new StepEnded(reply)
  }
  return { isPaySuccess: await showCode(reply.data.url), msg: '' }
}

/**
 * Starts a payment. For Alipay it returns the server's reply, or undefined if the server refuses.
 */
export async function commonWxPayment(kind: string, info: Bill, mode?: 'appRecharge') {
  if (Number(info.alipay) !== 1) return appPay(kind, info)
  return busy<PaymentResult | PayLink | undefined>(starting, async () => {
    const { uid, openid } = useStore().userInfo
    const request = {
      kind,
      openid: openid || 'alipay',
      _oem_app_id: getData('appId'),
      total: info.total,
      alipay: 1,
      ...kinds[kind]?.fields(info),
    }
    if (!runMode.IS_BETA) vedarava.log(`UID-${uid}支付参数`, request)
    if (mode === 'appRecharge') {
      const fields = { ...request, recharge_type: '15' }
      const reply = await post('/recharge/getRechargeInfo', fields, { shape: is.record() })
      return reply.status === 1 ? requestPayment(reply) : undefined
    }
    const reply = await post('/wxpay/create', request, { shape: maybe() })
    return reply.status === 1 ? reply : undefined
  })
}

/** Why the mini-program did not open, by the messenger's code. */
const launchFailures: Partial<Record<string, string>> = {
  '-8': '没有获取到微信分享服务',
  UNAVAILABLE: '获取分享服务列表失败',
  UNIMPLEMENTED: '获取分享服务列表失败',
}

/**
 * Opens the operator's mini-program to pay. Only the opening is awaited, so that a second tap can't
 * open it twice; the result is always "not paid".
 */
export async function appPay(kind: string, info: Bill): Promise<PaymentResult> {
  const payInfo = JSON.stringify({ zone_id: useStore().zone_id, kind, orderInfo: info })
  const opening = messenger
    .openMiniProgram(route('/pagesPay/app-wxpay', { payInfo }))
    .catch(({ code }: MessengerError) => {
      // The caller may tell that nothing is paid yet, and why must outlast that.
      setTimeout(() => showToast(launchFailures[code] ?? '跳转微信报错'))
    })
  // A messenger that never answers must not keep the screen busy.
  await busy(starting, () => Promise.race([opening, pause(1500)]))
  return { isPaySuccess: false, msg: '' }
}

interface Prepaid {
  prepay_id: Code
  timestamp: Code
  nonce_str: string
  package: string
  sign_type: string
  sign: string
}

/** Pays through the messenger's native payment, with the parameters that the server prepared. */
export async function requestPayment({ data }: ApiReply<Prepaid>): Promise<PaymentResult> {
  try {
    await messenger.requestPayment({
      orderInfo: String(data.prepay_id),
      timeStamp: String(data.timestamp),
      nonceStr: data.nonce_str,
      package: data.package,
      signType: data.sign_type,
      paySign: data.sign,
    })
  } catch (error) {
    showToast('支付取消')
    const { uid, openid } = useStore().userInfo
    if ((error as MessengerError).code !== '-2')
      vedarava.log('微信支付报错', { uid, openid, errorInfo: error })
    return { isPaySuccess: false, msg: error }
  }
  showToast('支付成功')
  return { isPaySuccess: true, msg: '' }
}
