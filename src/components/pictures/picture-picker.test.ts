// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { hideToast, notice } from '@/platform/dialog/dialog'
import PicturePicker from './picture-picker.vue'

/**
 * The mock below reads this at the moment of the tap, so a case must set it before it clicks the
 * button.
 */
let picked: string[]
vi.mock(import('@/common/pictures'), async original => ({
  ...(await original()),
  pickPictures: async () => picked,
}))

it.each([
  [
    'takes only the pictures that fit',
    ['blob:large', 'blob:fits'],
    ['blob:fits'],
    '图片不能超过2MB',
  ],
  ['changes nothing if the customer cancels', [], undefined, undefined],
])('%s', async (_, choice, taken, message) => {
  picked = choice
  hideToast()
  // Sizes are judged by the fetched blob. For 2 megabytes the limit is 2 * 1024 ** 2 = 2097152
  // bytes: `blob:fits` has exactly that and is taken, `blob:large` has one byte more and is
  // refused.
  vi.stubGlobal('fetch', async (url: string) => ({
    blob: async () => ({ size: 2 * 1024 ** 2 + (url === 'blob:large' ? 1 : 0) }),
  }))
  const global = { config: { errorHandler() {} } }
  const picker = mount(PicturePicker, { props: { modelValue: [], megabytes: 2 }, global })
  await picker.get('.add').trigger('click')
  await flushPromises()
  // `emitted` gives undefined for an event that never came, so the undefined of the cancelling
  // case can be compared as it is.
  const changes = taken && [[taken.map(shown => ({ shown }))]]
  expect(picker.emitted('update:modelValue')).toEqual(changes)
  expect(notice.value?.text).toBe(message)
})

it('leaves out what a reload has taken away, unless the server has it', async () => {
  const there = { shown: 'blob:there' }
  const stored = '/uploads/a.png'
  // Only `blob:there` can still be read. `blob:gone` survives through its stored address, which
  // also becomes what is shown.
  vi.stubGlobal('fetch', async (url: string) => ({ ok: url === there.shown }))
  const modelValue = [{ shown: 'blob:lost' }, { shown: 'blob:gone', stored }, there]
  const picker = mount(PicturePicker, { props: { modelValue } })
  await flushPromises()
  expect(picker.emitted('update:modelValue')).toEqual([[[{ shown: stored, stored }, there]]])
  expect(notice.value?.text).toBe('图片没能保留，请重新添加')
})
