// @vitest-environment happy-dom
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import {
  agencyGetCouponsV2,
  couponBatchV2,
  getUsableCoupons,
  getUserUnUsedCouponsV2,
} from '@/api/api-list'
import { notice } from '@/platform/dialog/dialog'
import { screenKey } from '@/platform/stack/hooks'
import { back, push, start, top } from '@/platform/stack/stack'
import { clearData } from '@/platform/storage'
import { useStore } from '@/store'
import { keep } from '@/store/fixture'
import EntryCoupons from './entry-coupons.vue'

// No test reaches a server. A mock without a given reply returns undefined, so each test must
// provide for the requests it causes.
vi.mock('@/api/api-list', () => ({
  agencyGetCouponsV2: vi.fn(),
  couponBatchV2: vi.fn(),
  getUsableCoupons: vi.fn(),
  getUserUnUsedCouponsV2: vi.fn(),
}))

// Without this, popups of earlier tests would stay mounted and react to the store and the screens
// of later ones.
enableAutoUnmount(afterEach)

/**
 * `never` fits the reply type of every mock, so the cases can give just the fields that matter.
 */
const reply = <T>(data: T) => ({ status: 1, data }) as never

// The stack gets screens that render nothing. It has to be started before `open` can read its top
// screen.
start({
  load: async () => ({ render: () => null }),
  beforeRelaunch() {},
  firstScreen: () => '/pages/index/index',
})

beforeEach(() => {
  clearData()
  // Clears the recorded calls but not the replies, which is why the usual replies are set again
  // below.
  vi.clearAllMocks()
  // The clock stands still until a test moves it, so waiting times and the change of day can be
  // checked exactly. Months count from 0, so 4 is May.
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 9) })
  keep({ userInfo: { login: true, token: 't', uid: 7 } })
  useStore().setTabNames(['wm'])
  vi.mocked(couponBatchV2).mockResolvedValue(reply(null))
  vi.mocked(getUsableCoupons).mockResolvedValue(reply({}))
  vi.mocked(getUserUnUsedCouponsV2).mockResolvedValue(reply([]))
})
afterEach(() => vi.useRealTimers())

/**
 * Provides the screen that is on top at the time of mounting, as the component would find it
 * inside the real stack.
 */
const open = (host?: 'shop' | 'errands') =>
  mount(EntryCoupons, {
    props: { host },
    global: { provide: { [screenKey]: { screen: top.value } } },
  })

it('reminds of unused coupons as often a day as the operator wants', async () => {
  useStore().settings = { coupon_unused_warn: 1, coupon_unused_warn_num: '2' }
  const { vm } = open()
  // Returns the running total of requests, not those of one check. The three seconds give a
  // delayed reminder time to come.
  const reminders = async () => {
    vm.check()
    await vi.advanceTimersByTimeAsync(3000)
    return vi.mocked(getUserUnUsedCouponsV2).mock.calls.length
  }
  // The elements are awaited in turn. The limit is 2 a day, so the third check leaves the total at
  // 2.
  expect([await reminders(), await reminders(), await reminders()]).toEqual([1, 2, 2])
  // On the next day the count starts again, and the total rises to 3.
  vi.setSystemTime(new Date(2026, 4, 2, 9))
  expect(await reminders()).toBe(3)
})

it('claims every kind on offer by itself where the operator wants it', async () => {
  useStore().settings = { coupon_auto_take: '1' }
  const coupon = { name: '满减', money: 5 }
  // Two kinds have something to offer and `normal` is empty, so two claims are expected, not
  // three.
  vi.mocked(getUsableCoupons).mockResolvedValue(
    reply({ new: [coupon], normal: [], shop: [coupon] }),
  )
  open().vm.check()
  await flushPromises()
  // Claiming waits: nothing has been sent once the offer has loaded, but a second later it has.
  expect(couponBatchV2).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(vi.mocked(couponBatchV2).mock.calls.map(([fields]) => fields)).toEqual([
    { type: 'new', ids: '', coupon_id: '' },
    { type: 'shop', ids: '', coupon_id: '' },
  ])
  expect(notice.value).toBeUndefined()
})

it('shows guests their coupons each time, until they have signed in', async () => {
  // Replaces the signed-in customer that `beforeEach` has set up.
  keep({ userInfo: { login: false, token: '' } })
  vi.mocked(agencyGetCouponsV2).mockResolvedValue(reply([{ coupon: { name: '见面礼', money: 5 } }]))
  const popups = open()
  const seesGift = async () => {
    await flushPromises()
    return popups.text().includes('见面礼')
  }
  popups.vm.check()
  expect(await seesGift()).toBe(true)
  await popups.get('[aria-label="关闭"]').trigger('click')
  expect(await seesGift()).toBe(false)
  // Closing the popup holds only until the next check, as guests are to see the gift each time.
  popups.vm.check()
  expect(await seesGift()).toBe(true)
  // Signing in takes the open popup away without another check.
  keep({ userInfo: { login: true, token: 't', uid: 7 } })
  expect(await seesGift()).toBe(false)
  expect(getUsableCoupons).not.toHaveBeenCalled()
})

it('asks nothing for a covered home until it is seen again', async () => {
  const { vm } = open()
  // Covers the home before the check. The check isn't lost: going back makes up for it with a
  // single request.
  push('/pages/user/set')
  vm.check()
  await flushPromises()
  expect(getUsableCoupons).not.toHaveBeenCalled()
  back()
  await flushPromises()
  expect(getUsableCoupons).toHaveBeenCalledOnce()
})

it('offers again what a tap has failed to claim', async () => {
  vi.mocked(getUsableCoupons).mockResolvedValue(reply({ normal: [{ name: '满减', money: 5 }] }))
  // The request is answered, but with a status that refuses the claim, so this is not the case of
  // a lost connection.
  vi.mocked(couponBatchV2).mockResolvedValue({ status: 0, msg: '人太多了' } as never)
  const popups = open()
  popups.vm.offer()
  await flushPromises()
  await popups.get('.claim').trigger('click')
  await flushPromises()
  expect(couponBatchV2).toHaveBeenCalledOnce()
  // The button is still there, so the customer can try again.
  expect(popups.find('.claim').exists()).toBe(true)
})

it('claims at once in a shop, and says so', async () => {
  useStore().settings = { coupon_auto_take: 1 }
  vi.mocked(getUsableCoupons).mockResolvedValue(reply({ shop: [{ name: '满减', money: 5 }] }))
  // No time is advanced here: in a shop the claim follows the offer directly, unlike the check at
  // home, which waits a second.
  open('shop').vm.offer()
  await flushPromises()
  expect(couponBatchV2).toHaveBeenCalledOnce()
  expect(notice.value?.text).toContain('领取成功')
})

it('steps in on the errand tab for an operator without takeaway, and claims unseen', async () => {
  useStore().settings = { coupon_auto_take: 1 }
  const lists = { new: [{ name: '跑腿礼', money: 3 }], shop: [{ name: '店铺礼', money: 5 }] }
  vi.mocked(getUsableCoupons).mockResolvedValue(reply(lists))
  const popups = open('errands')
  popups.vm.check()
  // `beforeEach` has set the takeaway tab, and while there is one the errand tab leaves the
  // coupons to it.
  expect(getUsableCoupons).not.toHaveBeenCalled()
  useStore().setTabNames(['run'])
  popups.vm.check()
  await flushPromises()
  expect(popups.text()).toContain('跑腿礼')
  // Only the `new` coupon is shown here, yet both kinds are claimed, hence the two requests and no
  // message.
  expect(popups.text()).not.toContain('店铺礼')
  expect(couponBatchV2).toHaveBeenCalledTimes(2)
  expect(notice.value).toBeUndefined()
})
