// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import type { FoundPlace } from '.'
import PlacePicker from './place-picker.vue'

const place = (name: string, longitude = 118): FoundPlace => ({
  name,
  address: name + '路1号',
  longitude,
  latitude: 29,
})

const MapView = defineComponent({
  name: 'MapView',
  emits: ['moved'],
  setup: (_, { expose }) => {
    expose({ getCenter: () => ({ longitude: 118, latitude: 29 }) })
    return () => null
  },
})

const near = vi.fn()
const search = vi.fn()

const open = async () => {
  const picker = mount(PlacePicker, {
    props: { center: { longitude: 118, latitude: 29 }, finder: { near, search } },
    global: { stubs: { MapView } },
  })
  await flushPromises()
  return picker
}

type Picker = Awaited<ReturnType<typeof open>>

const names = (picker: Picker) => picker.findAll('.place b').map(name => name.text())

async function type(picker: Picker, text: string) {
  await picker.get('input').setValue(text)
  await vi.advanceTimersByTimeAsync(300)
}

beforeEach(() => {
  vi.useFakeTimers()
  near.mockResolvedValue([place('公园'), place('车站')])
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
  expect(picker.emitted('close')).toEqual([[place('公园')], [place('车站')]])
})

it('finds a place by its name and shows what is near it', async () => {
  search.mockResolvedValue([place('大学'), place('中学')])
  const picker = await open()
  await type(picker, '学')
  expect(names(picker)).toEqual(['大学', '中学'])
  expect(picker.find('.confirm').exists()).toBe(false)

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
  search.mockReturnValueOnce(new Promise(resolve => (arrive = resolve)))
  await type(picker, '学')
  near.mockResolvedValue([place('码头')])
  picker.getComponent(MapView).vm.$emit('moved', { longitude: 119, latitude: 29 })
  await flushPromises()
  arrive([place('大学')])
  await flushPromises()
  expect(names(picker)).toEqual(['码头'])
})
