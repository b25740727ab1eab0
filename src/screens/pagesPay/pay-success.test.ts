// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { getRunTypesName, runGet, turntableConfig } from '@/api/api-list'
import { StepEnded } from '@/api/service'
import ScreenStack from '@/platform/stack/screen-stack.vue'
import { start, top } from '@/platform/stack/stack'
import { saveData } from '@/platform/storage'
import { couponReward } from './components/receipt'
import PaySuccess from './pay-success.vue'

vi.mock('@/api/api-list')

it('tells of an errand too, without what is not known of it', async () => {
  const reply = <T>(data: T) => ({ status: 1, msg: '', data })
  vi.mocked(turntableConfig).mockRejectedValue(new StepEnded())
  let nameKinds = () => {}
  const kinds = reply({ buy: { name: '帮我买' } })
  vi.mocked(getRunTypesName).mockReturnValue(
    new Promise(resolve => (nameKinds = () => resolve(kinds))),
  )
  vi.mocked(runGet).mockResolvedValue(
    reply({
      id: 9,
      long_id: 'R9',
      status: 10,
      kind: 'buy',
      type_name: '代买药',
      actual: 8,
      pay_time: 0,
      pay_type: 77,
    }),
  )
  saveData('userInfo', { login: true })
  location.hash = '/pagesPay/pay-success?id=9&from=run'
  start({
    load: async path => (path.includes('success') ? PaySuccess : { render: () => null }),
    beforeRelaunch() {},
    firstScreen: () => '/pages/index/index',
  })
  const app = mount(ScreenStack)
  await flushPromises()

  const text = () => app.get('main').text().replace(/\s/g, '')
  expect(text()).toBe('支付成功¥8.00代买药订单编号：R9支付方式：返回首页查看订单')
  nameKinds()
  await flushPromises()
  expect(text()).toContain('¥8.00帮我买：代买药')
  await app.get('.main-button').trigger('click')
  expect(top.value?.url).toBe('/pages/rider/order/view?id=9')
})

const some = [{ name: '回头客券', num: 1 }]

it.each([
  [{ agency: [], shop: null, shop_order_pay_return_type: 'pay' }, undefined],
  [{ shop: some, shop_order_pay_return_type: 'pay' }, ['恭喜获得优惠券奖励', true]],
  [{ shop: some, shop_order_pay_return_type: 'done' }, ['获得优惠券奖励，完成后发放', false]],
  [
    { agency: some, agency_order_pay_return_type: 'pay', shop_order_pay_return_type: 'done' },
    ['获得优惠券奖励，完成后发放', true],
  ],
] as const)('words the coupons %j', (coupons, words) => {
  const reward = couponReward(coupons)
  expect(reward && [reward.text, reward.isGiven]).toEqual(words)
})
