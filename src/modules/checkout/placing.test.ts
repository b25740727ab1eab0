/*
 * Loses the reply to an order, then places an order again and checks whether a second one is sent
 * or the first one is recognised. Both attempts share the stored unanswered order, the mocked
 * order list and a clock that is moved between them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { orderAll, orderComplex } from '@/api/api-list'
import { StepEnded } from '@/api/service'
import { notice } from '@/platform/dialog/dialog'
import { clearData } from '@/platform/storage'
import { placeOrder } from './placing'

vi.mock('@/api/api-list')

const NOW = 1_800_000_000
const request = { goods: '[{"id":1}]' }
/**
 * What the order list will hold; without arguments it loads but is empty.
 */
const listed = (...data: object[]) =>
  vi.mocked(orderAll).mockResolvedValue({ status: 1, msg: '', data: data as never })

beforeEach(() => {
  vi.resetAllMocks()
  vi.setSystemTime(NOW * 1000)
})
afterEach(() => {
  vi.useRealTimers()
  // Drops the unanswered order, which would otherwise be looked up in the next case.
  clearData()
})

// A lag of 1 second is within the slack of 2, but 30 seconds are not. After 86,400 seconds the
// limit of 3600 has passed, so the list isn't even searched.
it.each([
  ['is the one that turns up', {}, 60, request, false],
  ['is found by a clock that lags a second', { created_at: NOW - 1 }, 60, request, false],
  ['is not an earlier one', { created_at: NOW - 30 }, 60, request, true],
  ['is not another shop’s', { shops: [{ shop_id: 8 }] }, 60, request, true],
  ['may be ordered again once delivered', { status: '30' }, 60, request, true],
  ['may be ordered again another day', { status: 10 }, 86_400, request, true],
  ['does not stand for other goods', {}, 60, { goods: '[{"id":2}]' }, true],
])('an order that has timed out %s', async (_, changes, later, next, isSentAgain) => {
  // The reply is lost and the list is empty, so the first attempt fails and the order stays stored
  // as unanswered.
  vi.mocked(orderComplex).mockRejectedValueOnce(new StepEnded())
  listed()
  await expect(placeOrder(7, request)).rejects.toBeInstanceOf(StepEnded)
  expect(notice.value?.text).toBe('网络不给力，请重新提交')

  const reply = { status: 1, msg: '', data: { ids: [6], total_price: 20 } }
  vi.mocked(orderComplex).mockResolvedValue(reply)
  // The status and the shop's id are strings here, while placeOrder gets the number 7, so they
  // must match across types.
  listed({ id: 5, status: '0', created_at: NOW, shops: [{ shop_id: '7' }], ...changes })
  vi.setSystemTime((NOW + later) * 1000)
  expect(await placeOrder(7, next)).toEqual(isSentAgain ? { reply } : { there: 5 })
})
