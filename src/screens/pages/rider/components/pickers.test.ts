// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Component } from 'vue'
import type { RiderSkill } from '@/modules/errands'
import { modals, notice } from '@/platform/dialog/dialog'
import RunFee from './run-fee.vue'
import RunInput from './run-input.vue'
import RunMenu from './run-menu.vue'
import RunSelect from './run-select.vue'
import RunSkill from './run-skill.vue'

/**
 * Stands in for the real sheet and renders its slots only while shown, so a closed picker has no
 * content to find.
 */
const Sheet = {
  props: ['show'],
  template: '<div v-if="show"><slot /><slot name="footer" /></div>',
}

/** A picker that is open, and closes when it says so. */
function openPicker<C extends Component>(component: C, props: object) {
  // The update handler writes show back into the props, as v-model would in a parent. The casts
  // let one helper mount pickers with different props.
  const picker = mount(component as never as typeof RunMenu, {
    attachTo: document.body,
    global: { stubs: { Sheet } },
    props: {
      show: true,
      'onUpdate:show': (show: boolean) => picker.setProps({ show }),
      ...props,
    } as never,
  })
  // Takes the first button or label that starts with the text, so a label may go on with a price.
  // Without a match the call throws and the test fails.
  const tap = (text: string) =>
    picker
      .findAll('button, label')
      .find(one => one.text().startsWith(text))!
      .trigger('click')
  // Closes first, because show has to change for the picker to notice an opening. The changed
  // props arrive together with it.
  const reopen = async (changed: object = {}) => {
    await picker.setProps({ show: false })
    await picker.setProps({ show: true, ...changed })
  }
  // Undefined, not an empty list, as long as nothing was confirmed.
  const answers = () => picker.emitted<unknown[]>('confirm')?.map(([answer]) => answer)
  return { picker, tap, reopen, answers }
}

/**
 * The index is the place within one call: "c" has index 2 in the first list below and 0 in the
 * second.
 */
const weights = (...titles: string[]) => titles.map((title, index) => ({ index, title, value: 5 }))

it('picks a weight that is still offered when it is confirmed', async () => {
  const list = weights('a', 'b', 'c')
  const { picker, tap, reopen, answers } = openPicker(RunSelect, { list, chosen: 'b' })
  const shown = () => picker.findAll('input').findIndex(({ element }) => element.checked)
  expect(shown()).toBe(1)
  // Picks "c", which then moves from place 2 to 0 as the list is replaced. The choice has to
  // follow the title, and the answer has to be the entry of the new list.
  await picker.findAll('input')[2].trigger('change')
  await picker.setProps({ list: weights('c', 'd') } as never)
  expect(shown()).toBe(0)
  await tap('确定')
  expect(answers()).toEqual([weights('c')[0]])

  // "a" is no longer in the list, so nothing is checked and confirming adds no second answer.
  await reopen({ chosen: 'a' })
  expect(shown()).toBe(-1)
  await tap('确定')
  expect(answers()).toHaveLength(1)
})

it('refuses a pick-up code with words in it', async () => {
  const { picker, tap, reopen, answers } = openPicker(RunInput, {
    formName: 'form_good_code',
    value: '取件A1',
  })
  const confirm = () => picker.find('form').trigger('submit')
  await confirm()
  expect(answers()).toBeUndefined()
  // Closing the dialog lets the picker go on, which then empties the field.
  modals.value[0].close({ confirm: true })
  await flushPromises()
  expect(picker.find('input').element.value).toBe('')

  // The spaces around a code are trimmed. Under another form name the text that was refused before
  // is accepted.
  await tap('取消')
  await reopen({ value: ' 8-2-1 ' })
  await confirm()
  await reopen({ formName: 'pick_name', value: '取件A1' })
  await confirm()
  expect(answers()).toEqual(['8-2-1', '取件A1'])
})

it('takes an answer once, however often the keyboard sends it', async () => {
  const { picker, answers } = openPicker(RunInput, { value: '5' })
  // The form is looked up once, since it may have left the page after the first submit; the second
  // event still reaches its listener.
  const { element } = picker.find('form')
  for (let times = 0; times < 2; times++) {
    element.dispatchEvent(new Event('submit'))
    await flushPromises()
  }
  expect(answers()).toEqual(['5'])
})

it('closes the menu with its answer', async () => {
  const { picker, tap, answers } = openPicker(RunMenu, { items: ['a', 'b'] })
  await tap('b')
  expect([answers(), picker.find('li').exists()]).toEqual([['b'], false])
})

it('keeps a tip above what the parcels cost', async () => {
  const { picker, tap, reopen, answers } = openPicker(RunFee, { title: '小费', least: 2.5 })
  const button = () => picker.find('.other').text()

  // The least amount stands on the button for other amounts from the start. ¥2 is below 2.5, so it
  // brings a notice and changes nothing.
  expect(button()).toBe('¥2.5')
  await tap('¥2')
  expect([button(), notice.value?.text]).toEqual(['¥2.5', '金额不能小于¥2.5'])
  await tap('¥4')
  // A second tap on the same amount takes the choice back, so confirming gives no answer.
  await tap('¥4')
  expect(button()).toBe('其他金额:¥')
  await tap('确认')
  expect(answers()).toBeUndefined()
  await picker.find('.other').trigger('click')
  // Typed amounts stay text, even with an open decimal point, while a ready amount is answered as
  // a number.
  for (const key of ['4', '5', '.']) await tap(key)
  expect(button()).toBe('¥45.')
  await tap('确认')

  // A value that isn't a plain number counts as no choice. With a least amount of 0, ¥2 is now
  // accepted.
  await reopen({ title: '预算价格', least: 0, value: '约10元' })
  expect(button()).toBe('其他金额:¥')
  await tap('¥2')
  await tap('确认')
  expect(answers()).toEqual(['45.', 2])
})

// No choice yet and the choice of no skill are different: the first must not be confirmed, the
// second may be.
it.each<[RiderSkill | undefined, boolean]>([
  [undefined, false],
  [{ name: '不需要技能', fee: 0 }, true],
])('asks for a skill or for none; marked before: %j', async (chosen, isMarked) => {
  const skills = [{ name: '搬重物', fee: 4 }]
  const { picker, tap } = openPicker(RunSkill, { skills, chosen })
  const shown = picker.findAll('li').map(skill => skill.text())
  // The picker puts the entry for no skill before the given ones, so one skill makes two rows.
  expect(shown).toEqual(['不需要技能（¥0）', '搬重物（¥4）'])
  await tap('确定')
  expect(Boolean(picker.emitted('checkedSkill'))).toBe(isMarked)
  if (isMarked) return
  await tap('搬重物')
  await tap('确定')
  // Each event is recorded as its list of arguments, so this means one event with the single skill
  // as its argument.
  expect(picker.emitted('checkedSkill')).toEqual([skills])
})
