// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import ScreenStack from '@/platform/stack/screen-stack.vue'
import { start } from '@/platform/stack/stack'
import AppWxpay from './app-wxpay.vue'

const results = vi.hoisted(() => [] as boolean[])
vi.mock('@/modules/payment/pay', () => ({
  commonWxPayment: async () => ({ isPaySuccess: results.shift(), msg: '' }),
}))
vi.mock('@/common/session', () => ({ userIsLogin: async () => true }))

it('tells of a payment once it is made, and stays to try again until then', async () => {
  const payInfo = { kind: 'order', orderInfo: { pay_id: 1, total: '9.9' } }
  location.hash = '/pagesPay/app-wxpay?payInfo=' + encodeURIComponent(JSON.stringify(payInfo))
  start({
    load: async () => AppWxpay,
    beforeRelaunch() {},
    firstScreen: () => '/pages/index/index',
  })
  const app = mount(ScreenStack)
  await flushPromises()
  const pay = async (isPaid: boolean) => {
    results.push(isPaid)
    await app.get('.main-button').trigger('click')
    await flushPromises()
    return app.find('[role=dialog]').exists() && app.get('[role=dialog]').text()
  }
  expect(await pay(false)).toBe(false)
  expect(await pay(true)).toContain('支付成功')
})
