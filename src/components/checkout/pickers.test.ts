/*
 * Mounts the two checkout pickers and works them as a customer would, by tapping buttons found by
 * their text and reading the events that come out. Both are opened through their own `show`
 * method, which takes the current choice, and the tests wait a tick for the drawing before they
 * look. The sheet around them is a stub that merely renders its slots.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Component } from 'vue'
import { i18n } from '@/locales'
import ServerTimes from './sub-take-new-wm-date.vue'
import Coupons from './sub-take-submit-coupon.vue'

/**
 * The footer slot must be rendered too, or the tests would not find the buttons in it.
 */
const Sheet = { template: '<div><slot /><slot name="footer" /></div>' }
const open = <C extends Component>(component: C) =>
  mount(component, { global: { plugins: [i18n], stubs: { Sheet } } })

it('hands back the coupon in use, none for one that the order cannot use, and remembers none', async () => {
  const coupons = [
    { id: 1, name: 'first', unavailable: 0 },
    { id: 2, name: 'second', unavailable: 0 },
    { id: 3, name: 'third', unavailable: 1 },
  ]
  const picker = open(Coupons)
  const tap = (text: string) =>
    picker
      .findAll('button')
      .find(button => button.text().includes(text))!
      .trigger('click')
  const answer = async () => {
    await tap('确定')
    return picker.emitted<[{ id?: number }]>('selectcp')!.at(-1)![0].id
  }
  const show = async (id: number) => {
    picker.vm.show(coupons, id)
    await picker.vm.$nextTick()
  }

  await show(2)
  expect(await answer()).toBe(2)

  await tap('不使用优惠券')
  expect(await answer()).toBeUndefined()
  await show(0)
  expect(picker.find('.none .on').exists()).toBe(true)
  // "No coupon" was tapped earlier, and opening with coupon 1 must clear that mark.
  await show(1)
  expect(picker.find('.none .on').exists()).toBe(false)

  await tap('不可用优惠券')
  await tap('third')
  expect(await answer()).toBeUndefined()
})

it('offers as soon as possible once, unless the shop rests, and asks for a day not loaded', async () => {
  const picker = open(ServerTimes)
  const info = {
    firstDateText: 'soon',
    time: 0,
    leftCurIndex: 0,
    rightCurIndex: 0,
    scrollIntoView: 'index-0',
  }
  const times = () => picker.findAll('.right button').map(button => button.text())

  picker.vm.initDate([{ hour: '12:20', timestamp: 1_800_000_000 }], 0)
  // The shop's status may come as a number or a string, and both forms of 0 must offer "soon"
  // ahead of 12:20.
  for (const [status, shown] of [
    [0, ['soon', '12:20']],
    ['0', ['soon', '12:20']],
    [1, ['12:20']],
  ] as const) {
    picker.vm.show(info, status)
    await picker.vm.$nextTick()
    expect(times()).toEqual(shown)
  }

  await picker.findAll('.left button')[2].trigger('click')
  // initDate has supplied day 0 alone, so the tap on the third day asks for index 2, and showing
  // day 0 has asked for nothing.
  expect(picker.emitted('getDateTime')).toEqual([[2]])
  expect(picker.text()).toContain('加载中')
})
