import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { post, StepEnded } from '@/api/service'
import { noLine } from '@/platform/device/network'
import { notice, showToast } from '@/platform/dialog/dialog'
import { messenger, MessengerError } from '@/platform/messenger'
import { clearData, saveData } from '@/platform/storage'
import { vedarava } from '@/platform/vedarava'
import { keep } from '@/store/fixture'
import { isAwaited } from './awaited'
import { createUrl, pay, requestPayment } from './pay'

vi.mock('@/api/service', async original => ({
  ...(await original<typeof import('@/api/service')>()),
  post: vi.fn(),
}))

const link = { status: 1, msg: '', data: { url: 'https://pay/1' } }

beforeEach(() => {
  vi.mocked(post).mockReset().mockResolvedValue(link)
  vi.stubGlobal('navigator', { onLine: true })
  vi.spyOn(vedarava, 'log').mockImplementation(() => {})
  vi.spyOn(messenger, 'openMiniProgram').mockResolvedValue()
  keep({ userInfo: { uid: 7, login: true, token: 't' } })
  saveData('appId', 'wx1')
  keep({ zone_id: 103 })
})
afterEach(() => {
  vi.restoreAllMocks()
  clearData()
})

const order = { id: 5, pay_id: 9, total_price: '12.50', remark: '少放 100% 辣&葱' }
const base = { openid: 'alipay', _oem_app_id: 'wx1', alipay: 1 }

describe('with Alipay', () => {
  it.each([
    [
      'order',
      { id: 5, pay_id: 9, total_price: '12.50' },
      { pay_id: 9, order_id: 0, total: '12.50' },
    ],
    ['run', { id: 5, actual: 8, total: 1 }, { run_id: 5, total: 8 }],
    ['increase', { increase_id: 3, total: 2 }, { increase_id: 3, total: 2 }],
    [
      'rider_give_reward',
      { id: 5, remark: '谢谢', total: 3 },
      { order_id: 5, remark: '谢谢', total: 3 },
    ],
    ['social-info', { id: 4, total_fee: 6 }, { service_id: 4, total: 6 }],
    ['campus-info', { id: 4, total_fee: 6 }, { service_id: 4, total: 6 }],
    ['campus-task', { id: 4, total: 6 }, { task_id: 4, total: 6 }],
    ['market-month_card', { id: 2, order_amount: 15 }, { month_card_order_id: 2, total: 15 }],
    ['market-member_recharge', { id: 2, amount: 100 }, { member_recharge_id: 2, total: 100 }],
    ['offline-code', { id: 6, total: 5.5 }, { pay_id: 6, total: 5.5 }],
    ['app-recharge', { json: '{}', total: '9.90' }, { json: '{}', total: '9.90' }],
    ['something new', { id: 1, total: 1 }, { total: 1 }],
  ])('asks for the link of %s with its own fields', async (kind, record, fields) => {
    expect(await createUrl(kind as 'order', record as never)).toBe('https://pay/1')
    expect(post).toHaveBeenCalledWith(
      '/wxpay/create',
      { kind, ...base, ...fields },
      expect.anything(),
    )
    expect(notice.value).toBeUndefined()
  })

  it('ends the step, and the indicator, when no link comes from the server', async () => {
    vi.mocked(post).mockResolvedValueOnce({ status: 0, msg: '已取消', data: null })
    await expect(createUrl('order', order)).rejects.toBeInstanceOf(StepEnded)
    vi.mocked(post).mockRejectedValueOnce(new StepEnded())
    await expect(createUrl('order', order)).rejects.toBeInstanceOf(StepEnded)
    expect(notice.value).toBeUndefined()
    vi.mocked(post).mockResolvedValueOnce({ status: 1, msg: '', data: {} })
    await expect(createUrl('order', order)).rejects.toBeInstanceOf(StepEnded)
    expect(notice.value?.text).toBe('获取支付链接失败')
  })
})

describe('with the messenger', () => {
  it('hands the whole record over and is not paid yet', async () => {
    const result = await pay('order', order)
    expect(result).toEqual({ isPaySuccess: false, msg: '' })
    expect(post).not.toHaveBeenCalled()
    const [path] = vi.mocked(messenger.openMiniProgram).mock.calls[0]
    const { pathname, searchParams } = new URL(path, 'http://mini')
    expect(pathname).toBe('/pagesPay/app-wxpay')
    expect(JSON.parse(searchParams.get('payInfo')!)).toEqual({
      zone_id: 103,
      kind: 'order',
      orderInfo: { ...order, total: '12.50' },
    })
  })

  it('begins nothing without a line', async () => {
    vi.stubGlobal('navigator', { onLine: false })
    vi.mocked(post).mockRejectedValueOnce(new StepEnded())
    await expect(pay('order', order)).rejects.toBeInstanceOf(StepEnded)
    expect(notice.value?.text).toBe(noLine)
    expect(messenger.openMiniProgram).not.toHaveBeenCalled()
    expect(isAwaited('order', order.id)).toBe(false)
  })

  it('covers the screen until the messenger has opened, unless that never tells', async () => {
    vi.useFakeTimers()
    let open = () => {}
    const opening = () => new Promise<void>(resolve => (open = resolve))
    vi.mocked(messenger.openMiniProgram).mockImplementation(opening)
    const ended = vi.fn()
    for (const wait of [0, 1500]) {
      ended.mockReset()
      pay('order', order).then(ended)
      await vi.advanceTimersByTimeAsync(100)
      expect([ended.mock.calls, notice.value?.mask]).toEqual([[], true])
      if (!wait) open()
      await vi.advanceTimersByTimeAsync(wait)
      expect(ended).toHaveBeenCalled()
    }
    vi.useRealTimers()
  })

  it.each([
    ['-8', '没有获取到微信分享服务'],
    ['UNAVAILABLE', '获取分享服务列表失败'],
    ['-3', '跳转微信报错'],
  ])('says why it did not open, whatever the screen says then: %s', async (code, toast) => {
    vi.mocked(messenger.openMiniProgram).mockRejectedValue(new MessengerError(code, ''))
    expect(await pay('order', order)).toEqual({ isPaySuccess: false, msg: '' })
    showToast('订单取消')
    await vi.waitFor(() => expect(notice.value?.text).toBe(toast))
  })

  it.each([
    ['-2', 0],
    ['-1', 1],
  ])('on the phone itself: failure %s is logged %i times', async (code, times) => {
    const error = new MessengerError(code, '')
    vi.spyOn(messenger, 'requestPayment').mockRejectedValue(error)
    const result = await requestPayment({ status: 1, msg: '', data: {} as never })
    expect(result).toEqual({ isPaySuccess: false, msg: error })
    expect(notice.value?.text).toBe('支付取消')
    expect(vedarava.log).toHaveBeenCalledTimes(times)
  })
})
