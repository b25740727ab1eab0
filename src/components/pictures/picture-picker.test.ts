// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { notice } from '@/platform/dialog/dialog'
import PicturePicker from './picture-picker.vue'

vi.mock('@/common/pictures', () => ({ pickPictures: async () => ['blob:large', 'blob:fits'] }))

it('leaves out a picture that is too large, and takes the others', async () => {
  vi.stubGlobal('fetch', async (url: string) => ({
    blob: async () => ({ size: 2 * 1024 ** 2 + (url === 'blob:large' ? 1 : 0) }),
  }))
  const global = { config: { errorHandler() {} } }
  const picker = mount(PicturePicker, { props: { modelValue: [], megabytes: 2 }, global })
  await picker.get('.add').trigger('click')
  await flushPromises()
  expect(picker.emitted('update:modelValue')).toEqual([[[{ shown: 'blob:fits' }]]])
  expect(notice.value?.text).toBe('图片不能超过2MB')
})
