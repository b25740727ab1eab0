// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { getAddition } from '@/api/api-list'
import { StepEnded } from '@/api/service'
import type { PresetType } from '@/modules/address'
import { busy, showToast } from '@/platform/dialog/dialog'
import { screenKey } from '@/platform/stack/hooks'
import { clearData, getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { PresetAddress } from '@/store/types'
import QvPresetList from './qv-preset-list.vue'

// By default the extra field's request ends without changing the store.
vi.mock('@/api/api-list', () => ({ getAddition: vi.fn(async () => undefined) }))
// The dialogs become empty mocks. `busy` therefore doesn't run the work it is given unless a test
// supplies an implementation.
vi.mock('@/platform/dialog/dialog')

/**
 * Positions and names are parallel lists, paired by index: '1,1' is 大厦 and '2,2' is 软件园. Each of
 * the three preset types has places of its own, so a mix-up of lists shows in the name.
 */
const settings = {
  open_require_address: 0,
  open_order_default_address: 1,
  order_default_address_pos: ['1,1', '2,2'],
  order_default_address_name: ['大厦', '软件园'],
  open_run_default_address: 1,
  run_default_address_pos: ['3,3'],
  run_default_address_name: ['宿舍'],
  open_run_default_fetch_address: 1,
  run_default_fetch_address_pos: ['4,4'],
  run_default_fetch_address_name: ['驿站'],
}
const contact = { name: '小澜', phone: '13800000000', content: '8楼', addition_text: '' }
/**
 * A saved entry for the first order place, complete with its contact and marked as the default.
 */
const tower = { ...contact, area: '大厦', position: '1,1', is_default: true }
const staffNumber = {
  address_customize_addition: '1',
  address_customize_addition_must: '1',
  address_customize_addition_label: '工号',
}

// Both storage and the store outlive a test, so the saved contacts and the extra field are reset.
beforeEach(() => {
  clearData()
  useStore().setAddressCustomizeAddition({})
})

/** Mounts the widget on freshly loaded settings, as after a launch. */
async function open(presetType: PresetType, formName?: string) {
  useStore().setSettings(settings)
  const list = mount(QvPresetList, {
    props: {
      show: true,
      presetType,
      formName,
      'onUpdate:show': (show: boolean) => list.setProps({ show }),
    },
    global: {
      provide: { [screenKey as symbol]: { screen: {} } },
      config: { errorHandler: error => expect(error).toBeInstanceOf(StepEnded) },
    },
  })
  return {
    list,
    // Hides and shows the same mounted widget, so whatever it remembers between openings is kept.
    // Calling `open` again would start from storage alone.
    async reopen(presetType: PresetType) {
      await list.setProps({ show: false })
      await list.setProps({ show: true, presetType })
    },
    choose: (index: number) => list.findAll('.place')[index].trigger('click'),
    confirm: () => list.get('.main-button').trigger('click'),
    // Fills the inputs in the order in which the form shows them, then submits. Fewer values leave
    // the last inputs, such as the extra field, untouched.
    async fill(...values: string[]) {
      const inputs = list.findAll('form input')
      for (const [index, value] of values.entries()) await inputs[index].setValue(value)
      await list.get('form').trigger('submit')
    },
    // Each report is the list of an event's arguments, so `[[address]]` means one report of one
    // address.
    reported: () => list.emitted<[PresetAddress]>('confirmAddress') ?? [],
    sheets: () => list.findAll('[role=dialog]').length,
  }
}

it.each([
  ['order', 'orderPresetList', '大厦'],
  ['run', 'runPresetList', '宿舍'],
  ['fetch', 'runFetchPresetList', '驿站'],
] as const)('asks for the contact of a place in the %s list, once', async (type, key, area) => {
  const first = await open(type, 'receive')
  expect(first.list.get('.main-button').attributes()).toHaveProperty('disabled')
  await first.choose(0)
  await first.confirm()
  await first.fill('小澜', '13800000000', '8楼')
  expect(getData(key)[0]).toMatchObject({ ...contact, area })
  // Submitting the form saves the contact and closes the form, but the list stays open and nothing
  // is reported yet.
  expect([first.sheets(), first.reported()]).toEqual([1, []])

  // A new widget knows the contact from storage only. Now confirming reports the address at once
  // and closes the list.
  const next = await open(type, 'receive')
  await next.choose(0)
  await next.confirm()
  expect(next.reported()).toMatchObject([[{ ...contact, area }]])
  expect(next.sheets()).toBe(0)
})

const brief = { duration: 1000 }
// Phones of 10 and 12 digits are both refused, while 11 digits get as far as the address. The last
// row is complete except for the required extra field, whose message comes without options.
it.each([
  [['', '', ''], '请填写姓名', brief],
  [['小澜', '1380000000', ''], '手机号有误', brief],
  [['小澜', '138000000000', ''], '手机号有误', brief],
  [['小澜', '13800000000', ''], '请填写详细地址', brief],
  [['小澜', '13800000000', '8楼'], '工号不能为空', undefined],
])('refuses the contact %j', async (values, message, options) => {
  useStore().setAddressCustomizeAddition(staffNumber)
  const { list, fill, sheets } = await open('order')
  await list.get('.edit').trigger('click')
  await fill(...values)
  expect(showToast).toHaveBeenLastCalledWith(message, options)
  // Two sheets mean that the form is still open above the list. The empty text is what storage
  // gives for a key that was never saved.
  expect([sheets(), getData('orderPresetList')]).toEqual([2, ''])
})

// The contact is empty in both rows. Confirming reports the place in the first, and is held back
// in the second because the extra field is required.
it.each([
  [{}, 1],
  [staffNumber, 0],
])('needs no contact for a simple pickup, only the extra field: %j', async (addition, reports) => {
  useStore().setAddressCustomizeAddition(addition)
  const { choose, confirm, reported } = await open('fetch', 'rider_simple')
  await choose(0)
  await confirm()
  expect(reported()).toHaveLength(reports)
})

it('asks for the extra field, although nobody knows of it yet as the sheet opens', async () => {
  // The contact is complete but has no extra text, so it would be reported if confirming didn't
  // wait for the request.
  saveData('runPresetList', [{ ...tower, position: '3,3', is_default: false }])
  let arrive = () => {}
  const late = new Promise<void>(resolve => (arrive = resolve))
  // Holds the reply back until `arrive` is called; only then does the store learn that the extra
  // field is required.
  vi.mocked(getAddition).mockReturnValueOnce(
    late.then(() => void useStore().setAddressCustomizeAddition(staffNumber)),
  )
  // Lets the work run this once, since confirming waits for the request inside it.
  vi.mocked(busy).mockImplementationOnce((_, work) => work())
  const { choose, confirm, reported, sheets } = await open('run', 'receive')
  await choose(0)
  await confirm()
  // While the reply is out, neither the form nor a report may appear. Afterwards the form is the
  // second sheet.
  expect(sheets()).toBe(1)
  arrive()
  await flushPromises()
  expect([sheets(), reported()]).toEqual([2, []])
})

// Opening reports the default without a tap, and the list stays open. An entry without a phone
// must not be reported, although it is marked as the default.
it.each([
  [tower, [[tower]]],
  [{ ...tower, phone: '' }, []],
])('reports a default entry on opening if it has a contact: %j', async (saved, reports) => {
  saveData('orderPresetList', [saved])
  const { reported, sheets } = await open('order')
  expect([sheets(), reported()]).toEqual([1, reports])
})

it('has one default at most, and saves it without losing the contacts of other zones', async () => {
  // No place in the settings has this position, so the list can't show the entry, yet saving must
  // write it back.
  const elsewhere = { ...tower, position: '9,9' }
  saveData('orderPresetList', [tower, elsewhere])
  const { list, confirm } = await open('order')
  const switches = list.findAll<HTMLInputElement>('[role=switch]')
  await switches[1].setValue(true)
  expect(switches.map(({ element }) => element.checked)).toEqual([false, true])
  await switches[1].setValue(false)
  // Switching changes only what is shown; storage keeps the old default until the customer
  // confirms.
  expect(getData('orderPresetList')[0]).toEqual(tower)

  await confirm()
  const none = { is_default: false }
  // The entry from elsewhere keeps its own default mark: the limit of one covers only the places
  // shown here.
  expect(getData('orderPresetList')).toMatchObject([none, none, elsewhere])
})

it('keeps the choice for the next opening, but never reports it for another list', async () => {
  const { reopen, choose, confirm, reported } = await open('fetch', 'rider_simple')
  await choose(0)
  // A place chosen for fetching must not count as a choice in the run list, so this confirm
  // reports nothing. Returning to the fetch list finds the choice again.
  await reopen('run')
  await confirm()
  expect(reported()).toEqual([])
  await reopen('fetch')
  await confirm()
  expect(reported()).toMatchObject([[{ area: '驿站' }]])
})
