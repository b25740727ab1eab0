// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import type { FoundPlace } from '.'
import type { Point } from '../../map-view/point'
import { locate } from '../position'
import PlacePicker from './place-picker.vue'

// Without a factory, `locate` becomes a stub that returns undefined until a test gives it an
// answer.
vi.mock('../position')

const place = (name: string, longitude = 118): FoundPlace => ({
  name,
  address: name + '路1号',
  longitude,
  latitude: 29,
})

/**
 * Stands in for the real map by its name. It renders its slot, so what the picker places inside
 * the map stays in the document, and `moved` fires only when a test emits it.
 */
const MapView = defineComponent({
  name: 'MapView',
  props: { center: Object },
  emits: ['moved'],
  setup: (props, { expose, slots }) => {
    expose({ getCenter: () => props.center, comeClose: () => {} })
    return () => slots.default?.()
  },
})

const near = vi.fn()
const search = vi.fn()

const at = (longitude: number): Point => ({ longitude, latitude: 29 })

/** The places around a point, by its longitude. */
const around: Record<number, FoundPlace[]> = {
  118: [place('公园'), place('车站')],
  119: [place('码头')],
  120: [place('家')],
}

/**
 * The default applies only if no argument is given: `open({})` has no centre at all, not 118. The
 * picker is attached to the document because an element outside it can't take focus.
 */
const open = async (given: { center?: Point; isGuess?: boolean } = { center: at(118) }) => {
  const picker = mount(PlacePicker, {
    props: { ...given, finder: { near, search, phone: locate } },
    global: { stubs: { MapView } },
    attachTo: document.body,
  })
  await flushPromises()
  return picker
}

type Picker = Awaited<ReturnType<typeof open>>

const names = (picker: Picker) => picker.findAll('.place b').map(name => name.text())

const ticked = (picker: Picker) => picker.findAll('[aria-pressed=true] b').map(name => name.text())

/**
 * Reports a new centre at longitude 119, where 码头 is the only place.
 */
const drag = (picker: Picker) => picker.getComponent(MapView).vm.$emit('moved', at(119))

async function type(picker: Picker, text: string) {
  await picker.get('input').setValue(text)
  // The clock is faked, so a delayed search starts only when time is moved on. The async variant
  // also lets promises settle on the way.
  await vi.advanceTimersByTimeAsync(300)
}

beforeEach(() => {
  vi.useFakeTimers()
  // Set again before each test, because `resetAllMocks` also removes implementations.
  near.mockImplementation(async ({ longitude }: Point) => around[longitude])
})
afterEach(() => {
  vi.useRealTimers()
  vi.resetAllMocks()
})

it('gives the place under the pin, or the one that was tapped', async () => {
  const picker = await open()
  await picker.get('.confirm').trigger('click')
  await picker.findAll('.place')[1].trigger('click')
  await picker.get('.confirm').trigger('click')
  // Closing is only an event here and the picker stays mounted, so both choices collect in one
  // list.
  expect(picker.emitted('close')).toEqual([[place('公园')], [place('车站')]])
})

it('finds a place by its name and shows what is near it', async () => {
  search.mockResolvedValue([place('大学'), place('中学')])
  const picker = await open()
  await type(picker, '学')
  expect(names(picker)).toEqual(['大学', '中学'])
  expect(picker.find('.confirm').exists()).toBe(false)

  // The lookup around the tapped place fails once, yet that place must stay listed and can still
  // be confirmed.
  near.mockRejectedValueOnce(new Error('offline'))
  await picker.findAll('.place')[1].trigger('click')
  await flushPromises()
  expect(names(picker)).toEqual(['中学'])
  await picker.get('.confirm').trigger('click')
  expect(picker.emitted('close')).toEqual([[place('中学')]])
})

it('shows what was asked for last, whichever answer comes last', async () => {
  const picker = await open()
  let arrive = (_: FoundPlace[]) => {}
  // Holds the search open until the drag has been answered. Its late result must not replace 码头.
  search.mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
  await type(picker, '学')
  drag(picker)
  await flushPromises()
  arrive([place('大学')])
  await flushPromises()
  expect(names(picker)).toEqual(['码头'])
})

it('keeps the last tap, whatever list was still awaited', async () => {
  search.mockResolvedValue([place('大学'), place('中学')])
  const picker = await open()
  await type(picker, '学')
  let arrive = (_: FoundPlace[]) => {}
  // Only the first tap's lookup is held back; the second gets the usual answer at once. When the
  // first then arrives with 公园, 中学 must stay ticked.
  near.mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
  await picker.findAll('.place')[0].trigger('click')
  await picker.findAll('.place')[1].trigger('click')
  arrive([place('公园')])
  await flushPromises()
  expect(ticked(picker)).toEqual(['中学'])

  // Opening another search and leaving it without a tap must not change the choice either.
  await type(picker, '学')
  await picker.get('.search button').trigger('click')
  await flushPromises()
  expect(ticked(picker)).toEqual(['中学'])
})

/** A phone that finds itself only when it is told to. */
function slowPhone() {
  let found = (_: Point) => {}
  // Covers only the next call of `locate`, so this must run before the picker opens or the button
  // is tapped.
  vi.mocked(locate).mockReturnValueOnce(new Promise(resolve => (found = resolve)))
  return async () => {
    found(at(120))
    await flushPromises()
  }
}

/**
 * Starts from a known centre and then asks for the phone's own position, unlike a guessed centre,
 * where the picker looks for the phone unasked.
 */
async function seek() {
  const picker = await open()
  await picker.get('[aria-label=回到我的位置]').trigger('click')
  return picker
}

// Both beginnings run through the same three cases. If nothing happens meanwhile, the late
// position at 120 wins and 家 is ticked. After a tap on the second entry at 118 it stays 车站, and
// after a drag to 119 it stays 码头.
describe.each([
  ['that the customer wants to see', seek],
  ['that nobody has asked for', () => open({ center: at(118), isGuess: true })],
])('a position %s comes late', (_, begin) => {
  it.each<[string, (picker: Picker) => unknown, string]>([
    ['nothing else', () => {}, '家'],
    ['a tap', picker => picker.findAll('.place')[1].trigger('click'), '车站'],
    ['a drag', drag, '码头'],
  ])('after %s', async (_, act, chosen) => {
    const find = slowPhone()
    const picker = await begin()
    await act(picker)
    await find()
    expect(ticked(picker)).toEqual([chosen])
  })
})

it('goes on with a search while the phone is found, and then shows what is around', async () => {
  search.mockResolvedValue([place('大学')])
  const find = slowPhone()
  // There is no centre to start from, so the first list of nearby places depends on the phone.
  const picker = await open({})
  await type(picker, '学')
  await find()
  // The position has arrived, but the results stay until the search is left; only then does 家
  // appear.
  expect(names(picker)).toEqual(['大学'])
  await picker.get('.search button').trigger('click')
  await flushPromises()
  expect(ticked(picker)).toEqual(['家'])
})

it('leaves the search field to whoever is typing as the phone is found', async () => {
  const find = slowPhone()
  const picker = await open({ center: at(118), isGuess: true })
  // A guessed centre lists places without choosing one.
  expect(ticked(picker)).toEqual([])
  const { element } = picker.get('input')
  element.focus()
  // Imitates an input method halfway through a word: `xue` is in the field, but no
  // `compositionend` has followed. Writing an older text back into the field during an update
  // would wipe it out.
  await picker.get('input').trigger('compositionstart')
  element.value = 'xue'
  await picker.get('input').trigger('input')
  await find()
  expect(names(picker)).toEqual(['家'])
  // The list has changed to 家, while the field keeps both its focus and the unfinished text.
  expect([document.activeElement === element, element.value]).toEqual([true, 'xue'])
})
