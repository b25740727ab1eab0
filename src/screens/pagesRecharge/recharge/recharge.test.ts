// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { rechargeBalance, rechargeGetConfig, submitRecharge } from '@/api/api-list'
import { pay } from '@/modules/payment'
import ScreenStack from '@/platform/stack/screen-stack.vue'
import { start } from '@/platform/stack/stack'
import Recharge from './recharge.vue'

vi.mock('@/api/api-list')
vi.mock('@/modules/payment', () => ({ pay: vi.fn() }))
vi.mock('@/common/session', () => ({ userIsLogin: async () => true }))

const reply = <T>(data: T) => ({ status: 1, msg: '', data })

it('shows the new balance half a second after a payment, and the old one without', async () => {
  vi.useFakeTimers()
  const recharge_config = [{ id: 3, recharge_amount: 100 }]
  vi.mocked(rechargeGetConfig).mockResolvedValue(reply({ recharge_config }))
  vi.mocked(rechargeBalance)
    .mockResolvedValueOnce(reply({ amount: '1.00' }))
    .mockResolvedValue(reply({ amount: '101.00' }))
  vi.mocked(submitRecharge).mockResolvedValue(reply({ id: 7, amount: '100.00' }))
  location.hash = '/pagesRecharge/recharge/recharge'
  start({
    load: async () => Recharge,
    beforeRelaunch() {},
    firstScreen: () => '/pages/index/index',
  })
  const app = mount(ScreenStack)
  await flushPromises()
  await app.get('li button').trigger('click')

  const balanceAfter = async (isPaySuccess: boolean) => {
    vi.mocked(pay).mockResolvedValueOnce({ isPaySuccess, msg: '' })
    await app.get('.main-button').trigger('click')
    await vi.advanceTimersByTimeAsync(400)
    const soon = app.get('header p b').text()
    await vi.advanceTimersByTimeAsync(1200)
    return [soon, app.get('header p b').text()]
  }
  expect(await balanceAfter(false)).toEqual(['1.00', '1.00'])
  expect(await balanceAfter(true)).toEqual(['1.00', '101.00'])
  expect(pay).toHaveBeenCalledWith('market-member_recharge', { id: 7, amount: '100.00' })
  vi.useRealTimers()
})
