// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { getWithShops, runGet } from '@/api/api-list'
import { hideToast, notice } from '@/platform/dialog/dialog'
import { screenKey } from '@/platform/stack/hooks'
import { createUrl, pay } from './pay'
import { useOrderPayment } from './use-order-payment'

vi.mock('@/api/api-list')
vi.mock('./pay')

const reload = vi.fn()
const order = { id: 5, pay_id: 9, total_price: '12.50' }

/**
 * Mounts a bare component because the composable has to run inside a setup. Passing `orders`
 * selects `usePaymentNews`, and the empty `shown` means no order on screen can look unpaid.
 * `leave` unmounts, as when the customer goes away.
 */
function open(orderType: 'order' | 'run') {
  let payment!: ReturnType<typeof useOrderPayment>
  const shown = () => []
  const setup = () => void (payment = useOrderPayment(orderType, { reload, shown }))
  const global = { provide: { [screenKey]: { screen: {} } } }
  const screen = mount({ setup, template: '<i />' }, { global })
  return { payment, leave: () => screen.unmount() }
}

beforeEach(() => {
  // The notice is shared module state, so a toast from one case would otherwise show up in the
  // next.
  hideToast()
  reload.mockReset()
  vi.mocked(createUrl).mockReset().mockResolvedValue('https://pay/1')
  vi.mocked(pay).mockReset().mockResolvedValue({ isPaySuccess: false, msg: '' })
})

it.each([undefined, 0, '0', 1, '5'])('pays as the order says: %s', async pay_type => {
  const { payment } = open('order')
  const isAlipay = Number(pay_type) > 0
  const ended = vi.fn()
  payment.pay('order', order, { id: 5, pay_type }).then(ended)
  await flushPromises()
  // Only the messenger gets `{ of: 5 }`; for Alipay the payment is awaited after the link has
  // come. With its code open, that payment stays pending, so `ended` is not called yet.
  const call = ['order', order, ...(isAlipay ? [] : [{ of: 5 }])]
  expect(vi.mocked(isAlipay ? createUrl : pay).mock.calls).toEqual([call])
  expect(payment.payUrl.value).toBe(isAlipay ? 'https://pay/1' : '')
  expect(ended.mock.calls).toEqual(isAlipay ? [] : [[false]])
  expect(reload).not.toHaveBeenCalled()
})

// No `ends` means that the code stays open and the promise pending. An unpaid order is asked about
// four times with three pauses of 1500 ms, hence 4500. A failed reply gives no outcome, so it is
// neither asked again nor told.
it.each([
  { tap: 'getOrderStatus', status: 0, tells: '支付确认中', after: 4500 },
  { tap: 'getOrderStatus', status: undefined },
  { tap: 'getOrderStatus', status: '99', tells: '支付确认中', after: 4500 },
  { tap: 'getOrderStatus', status: '100', tells: '支付取消', ends: false },
  { tap: 'getOrderStatus', status: 10, tells: '支付成功', ends: true },
  { tap: 'hideQrCode', status: '10', tells: '支付成功', ends: true },
  { tap: 'hideQrCode', status: 0, ends: false },
  { tap: 'hideQrCode', status: undefined, ends: false },
] as const)('asks the server after $tap: status $status', async answer => {
  const { tap, status, tells, ends, after } = {
    ...{ tells: undefined, ends: undefined, after: 0 },
    ...answer,
  }
  const reply = { status: status === undefined ? 0 : 1, msg: '', data: { status } }
  vi.mocked(getWithShops).mockResolvedValue(reply as never)
  const { payment } = open('order')
  let end: unknown
  payment.pay('order', order, { id: 5, pay_type: 1 }).then(isPaid => (end = isPaid))
  await flushPromises()
  vi.useFakeTimers()
  payment[tap]()
  await vi.advanceTimersByTimeAsync(after)
  vi.useRealTimers()
  // The id went in as the number 5 and is asked for as text.
  expect(getWithShops).toHaveBeenLastCalledWith({ _id: '5', hasRoads: 1 })
  expect([notice.value?.text, end]).toEqual([tells, ends])
  expect(payment.payUrl.value).toBe(ends === undefined ? 'https://pay/1' : '')
  expect(reload).toHaveBeenCalledTimes(ends === undefined ? 0 : 1)
})

// Tips were 1.5 and 2 is added, so 200 cents are due. The first reply still shows 1.5, a growth of
// 0, which is unpaid; the second shows 3.50, a growth of 350 - 150 = 200, which is paid.
it('knows by an errand’s sums whether what was added is paid', async () => {
  const errand = (tips: string) => ({ status: 1, msg: '', data: { status: 10, tips, price: '30' } })
  vi.mocked(runGet)
    .mockResolvedValueOnce(errand('1.5') as never)
    .mockResolvedValue(errand('3.50') as never)
  const { payment } = open('run')
  const order = { id: 7, pay_type: 5, tips: 1.5, price: 30 }
  const paid = payment.pay('increase', { increase_id: 3, total: 2 }, order, 'tips')
  await flushPromises()
  vi.useFakeTimers()
  payment.getOrderStatus()
  // Still within the 1500 ms pause after the first ask; the next 200 ms pass it and bring the
  // second reply.
  await vi.advanceTimersByTimeAsync(1400)
  expect(payment.payUrl.value).toBe('https://pay/1')
  await vi.advanceTimersByTimeAsync(200)
  vi.useRealTimers()
  expect(await paid).toBe(true)
  expect(notice.value?.text).toBe('支付成功')
})

// Closing empties `payUrl` while the read is pending. The unpaid answer then leads to no further
// ask, and the payment resolves to false instead of staying open.
it('counts as closed a code that was closed while the order was read', async () => {
  let answer = (_: object) => {}
  vi.mocked(getWithShops).mockReturnValue(new Promise(resolve => (answer = resolve as never)))
  const { payment } = open('order')
  const paid = payment.pay('order', order, { id: 5, pay_type: 1 })
  await flushPromises()
  payment.getOrderStatus()
  payment.hideQrCode()
  answer({ status: 1, msg: '', data: { status: 0 } })
  expect(await paid).toBe(false)
})

it('tells a screen nothing that the customer has left', async () => {
  const { payment, leave } = open('order')
  const paid = payment.pay('order', order, { id: 5, pay_type: 1 })
  // Leaves before the link has arrived, so the wait for it rejects and no code opens.
  leave()
  await expect(paid).rejects.toThrow()
  expect(reload).not.toHaveBeenCalled()
})
