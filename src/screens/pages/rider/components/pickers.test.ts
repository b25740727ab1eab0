// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Component } from 'vue'
import { give } from '@/common/hand-over'
import { modals, notice } from '@/platform/dialog/dialog'
import RunFee from './run-fee.vue'
import RunInput from './run-input.vue'
import RunMenu from './run-menu.vue'
import RunSelect from './run-select.vue'
import RunSkill from './run-skill.vue'

const Sheet = {
  props: ['show'],
  template: '<div v-if="show"><slot /><slot name="footer" /></div>',
}

function openPicker<C extends Component>(component: C) {
  const picker = mount(component, { attachTo: document.body, global: { stubs: { Sheet } } })
  const tap = (text: string) =>
    picker
      .findAll('button, label')
      .find(one => one.text().startsWith(text))!
      .trigger('click')
  return { picker, tap }
}

const weights = (...titles: string[]) =>
  titles.map((title, index) => ({ index, title, value: 5, title1: 5 }))

it('offers the weight chosen last, as long as there is one at its place', async () => {
  const { picker, tap } = openPicker(RunSelect)
  const confirmed = async (list?: ReturnType<typeof weights>) => {
    picker.vm.init({ name: 'weights', list })
    await flushPromises()
    const shown = picker.findAll('input').findIndex(({ element }) => element.checked)
    await tap('确定')
    const [name, entry] = picker.emitted<[string, { index: number }]>('confirm')!.at(-1)!
    return [name, shown, entry.index]
  }

  expect(picker.vm.init({ name: 'weights' })).toBe(false)
  expect(await confirmed(weights('a', 'b', 'c'))).toEqual(['weights', 0, 0])

  picker.vm.show_modal()
  await flushPromises()
  await picker.findAll('input')[2].trigger('click')
  expect(await confirmed(weights('a', 'b', 'c'))).toEqual(['weights', 2, 2])
  expect(await confirmed(weights('a', 'b'))).toEqual(['weights', 0, 0])
})

it.each([
  [{ kind: 0 }, [], true],
  [{ kind: 0, show_confirm_btn: false }, [undefined], false],
  [{ kind: 1 }, [], true],
  [{ kind: 1, show_confirm_btn: false }, [true], true],
  [{ kind: 2 }, [true], true],
] as const)(
  'a tap in a list of %j answers %j; open after it: %s',
  async (config, answers, open) => {
    const { picker } = openPicker(RunSelect)
    picker.vm.init({ ...config, list: weights('a', 'b') })
    await flushPromises()
    await picker.findAll('input')[0].trigger('click')
    const told = picker.emitted<[string, { checked?: boolean }]>('config') ?? []
    expect(told.map(([, entry]) => entry.checked)).toEqual(answers)
    expect(picker.find('ul').exists()).toBe(open)
  },
)

it('refuses a pick-up code with words in it', async () => {
  const { picker, tap } = openPicker(RunInput)
  const answer = async (value: string, form: string) => {
    picker.vm.init({ name: form, value }, form)
    await flushPromises()
    await picker.find('form').trigger('submit')
    return picker.emitted('confirm')?.at(-1)
  }
  expect(await answer('取件A1', 'form_good_code')).toBeUndefined()
  modals.value[0].close({ confirm: true })
  await flushPromises()
  expect(picker.find('input').element.value).toBe('')

  await tap('取消')
  expect(await answer(' 8-2-1 ', 'form_good_code')).toEqual(['form_good_code', '8-2-1'])
  expect(await answer('取件A1', 'pick_name')).toEqual(['pick_name', '取件A1'])
})

it('takes an answer once, however often the keyboard sends it', async () => {
  const { picker } = openPicker(RunInput)
  picker.vm.init({ name: 'tips', value: '5' })
  await flushPromises()
  const form = picker.find('form')
  await Promise.all([form.trigger('submit'), form.trigger('submit')])
  expect(picker.emitted('confirm')).toEqual([['tips', '5']])
})

it('closes the menu before it answers, and answers nothing for an option that is off', async () => {
  const { picker, tap } = openPicker(RunMenu)
  const events: unknown[] = []
  await picker.setProps({
    onHide: () => events.push('hide'),
    onConfirm: (...answer: unknown[]) => events.push(answer),
  })
  const option = (title: string) => ({ title, value: title, name: 'pick_dealer' })
  picker.vm.init('menu', [{ ...option('a'), disable: 1 }, option('b')])
  await flushPromises()
  await tap('a')
  await tap('b')
  expect(events).toEqual(['hide', ['menu', { ...option('b'), index: 1 }]])
})

it('keeps a tip above what the parcels cost', async () => {
  const { picker, tap } = openPicker(RunFee)
  const button = () => picker.find('.other').text()
  const confirm = async () => {
    await tap('确认')
    return picker.emitted<[{ value: unknown }]>('confirm')?.at(-1)![0].value
  }

  picker.vm.init({ title: '小费', formName: 'tips', value: 0 }, '2.50')
  await flushPromises()
  expect(button()).toBe('¥2.5')
  await tap('¥2')
  expect([button(), notice.value?.text]).toEqual(['¥2.5', '金额不能小于¥2.5'])
  await tap('¥4')
  await tap('¥4')
  expect(button()).toBe('其他金额:¥')
  expect(await confirm()).toBeUndefined()
  await picker.find('.other').trigger('click')
  for (const key of ['4', '5', '.']) await tap(key)
  expect(button()).toBe('¥45.')
  expect(await confirm()).toBe('45.')

  picker.vm.init({ title: '预算价格', formName: 'price', value: '约10元' }, '2.50')
  await flushPromises()
  expect(button()).toBe('其他金额:¥')
  await tap('¥2')
  expect(await confirm()).toBe(2)
})

it.each([
  [[{ name: '搬重物', fee: 4 }], ['不需要技能（¥0）', '搬重物（¥4）']],
  ['搬重物', ['不需要技能（¥0）']],
  [[null], ['不需要技能（¥0）']],
])('asks for one of the skills %j after another runner was chosen', async (skillList, shown) => {
  give('selectRiderInfo', { uid: 5, skillList } as never)
  const { picker, tap } = openPicker(RunSkill)
  picker.vm.clearIndex()
  picker.vm.show()
  await flushPromises()
  expect(picker.findAll('li').map(skill => skill.text())).toEqual(shown)
  await tap('确定')
  expect(picker.emitted('checkedSkill')).toBeUndefined()
  await tap('不需要技能')
  await tap('确定')
  expect(picker.emitted('checkedSkill')).toEqual([[{ name: '不需要技能', fee: 0 }]])
})
