// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import CouponPicker from './coupon-picker.vue'

const Sheet = { template: '<div><slot /><slot name="footer" /></div>' }

it('hands back the coupon in use, none for one that the order cannot use, and remembers none', async () => {
  const coupons = [
    { id: 1, name: 'first', unavailable: 0 },
    { id: 2, name: 'second', unavailable: 0 },
    { id: 3, name: 'third', unavailable: 1 },
  ]
  const picker = mount(CouponPicker, {
    props: { show: false, couponList: coupons, from: 'bottom', marksAll: true },
    global: { stubs: { Sheet } },
  })
  const tap = (text: string) =>
    picker
      .findAll('button')
      .find(button => button.text().includes(text))!
      .trigger('click')
  // Confirms and reads the latest event, as earlier confirmations stay in the list. An undefined
  // id means that no coupon is used.
  const answer = async () => {
    await tap('确定')
    return picker.emitted<[{ id?: number }]>('selectcp')!.at(-1)![0].id
  }
  const show = async (chosen: number) => {
    // Vue runs no watcher for a prop set to the value it already has, so the picker is closed
    // first to make each opening a real change.
    await picker.setProps({ show: false })
    await picker.setProps({ show: true, chosen })
  }

  await show(2)
  expect(await answer()).toBe(2)

  // The order's own coupon may give way to another meanwhile, but not to what the customer has tapped.
  await picker.setProps({ chosen: 1 })
  // Nothing has been tapped since the opening, so the new `chosen` wins. After the tap on
  // "second", a change to 0 no longer counts and the answer is 2.
  expect(await answer()).toBe(1)
  await tap('second')
  await picker.setProps({ chosen: 0 })
  expect(await answer()).toBe(2)

  await tap('不使用优惠券')
  expect(await answer()).toBeUndefined()
  await show(0)
  expect(picker.find('.none .on').exists()).toBe(true)
  await show(1)
  expect(picker.find('.none .on').exists()).toBe(false)

  await tap('不可用优惠券')
  await tap('third')
  // The tap does mark the coupon, yet confirming must hand back none.
  expect(picker.find('.unusable .on').exists()).toBe(true)
  expect(await answer()).toBeUndefined()
})
