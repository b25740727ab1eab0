import { post, StepEnded, type ApiReply } from '@/api/service'
import { maybe } from '@/api/reading'
import { pause } from '@/common/action'
import { needLine } from '@/common/action/send-once'
import { getData } from '@/common/fun'
import { route } from '@/common/route'
import { busy, showToast } from '@/platform/dialog/dialog'
import { messenger, type MessengerError } from '@/platform/messenger'
import { runMode } from '@/platform/run-mode'
import { is } from '@/platform/shape'
import { vedarava } from '@/platform/vedarava'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { awaitPayment, settle, type Awaiting } from './awaited'
import { kindOf, totalOf, type Payable, type PaymentKind } from './kinds'

/** What is to be paid: the record of its kind, with the amount as `total`. */
export interface Bill {
  total?: Code
  alipay?: Code
  [field: string]: unknown
}

interface PaymentResult {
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

const starting = '正在发起支付...'

const billOf = <K extends PaymentKind>(kind: K, record: Payable<K>): Bill => ({
  ...record,
  total: totalOf(kind, record),
})

/**
 * Opens the messenger to pay for something that is already ordered. What becomes of the payment is found
 * out by `usePaymentNews` on the screen to which the customer returns. Orders and errands, which may also
 * be paid by Alipay, use `useOrderPayment`.
 */
export const pay = <K extends PaymentKind>(kind: K, record: Payable<K>, awaiting?: Awaiting) =>
  appPay(kind, billOf(kind, record), awaiting)

/** Asks for the link by which Alipay takes a payment. */
export async function createUrl<K extends PaymentKind>(kind: K, record: Payable<K>) {
  const reply = await commonWxPayment(kind, { ...billOf(kind, record), alipay: 1 })
  if (!reply || 'isPaySuccess' in reply) throw new StepEnded(reply)
  if (!reply.data?.url) {
    showToast('获取支付链接失败')
    throw new StepEnded(reply)
  }
  return reply.data.url
}

/**
 * Starts a payment. For Alipay it returns the server's reply, or undefined if the server refuses.
 */
export async function commonWxPayment(
  kind: PaymentKind,
  info: Bill,
  { mode, ...awaiting }: Awaiting & { mode?: 'appRecharge' } = {},
) {
  if (Number(info.alipay) !== 1) return appPay(kind, info, awaiting)
  return busy<PaymentResult | PayLink | undefined>(starting, async () => {
    const { uid, openid } = useStore().userInfo
    const request = {
      kind,
      openid: openid || 'alipay',
      _oem_app_id: getData('appId'),
      total: info.total,
      alipay: 1,
      ...kindOf(kind)?.fields(info as never),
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
async function appPay(
  kind: PaymentKind,
  info: Bill,
  awaiting: Awaiting = {},
): Promise<PaymentResult> {
  // The messenger opens all the same, but can't begin a payment.
  await needLine()
  const payment = awaitPayment(kind, { of: info.id as Code, total: info.total, ...awaiting })
  const payInfo = JSON.stringify({ zone_id: useStore().zone_id, kind, orderInfo: info })
  const opening = messenger
    .openMiniProgram(route('/pagesPay/app-wxpay', { payInfo }))
    .catch(({ code }: MessengerError) => {
      settle(payment)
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
