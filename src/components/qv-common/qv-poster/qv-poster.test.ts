// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { notice } from '@/platform/dialog/dialog'
import type { Box, Code } from '@/platform/paint/paint'
import { screenKey } from '@/platform/stack/hooks'
import { saveData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import QvPoster from './qv-poster.vue'

const paint = vi.hoisted(() => vi.fn())
vi.mock('@/platform/paint/once', () => ({ paintOnce: () => paint }))

async function open() {
  const poster = mount(QvPoster, { global: { provide: { [screenKey]: { screen: {} } } } })
  poster.vm.show()
  await nextTick()
  const [, create] = poster.findAll('button')
  return Object.assign(poster, { create: () => create.trigger('click') })
}

const scanned = () => {
  const { items } = paint.mock.lastCall![0] as Box
  return new URL((items[1] as Code).code, 'https://share.example')
}

beforeEach(() => {
  paint.mockReset()
  saveData('agency', { uid: 77 })
  saveData('appId', 'wx1')
  saveData('qrcodeRule', 'uid')
})

it('waits for the poster that is being drawn', async () => {
  let finish = (_: string) => {}
  paint.mockReturnValue(new Promise(resolve => (finish = resolve)))
  const poster = await open()
  poster.vm.init('/a.png', 'gather')
  await poster.create()
  expect(notice.value?.text).toBe('海报生成中...')

  finish('data:image/png;base64,')
  await flushPromises()
  expect(poster.find('img.poster').exists()).toBe(true)
  expect(notice.value).toBeUndefined()
})

it('ends the waiting when the poster fails, and draws it anew at the next tap', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  paint.mockRejectedValue(new Error())
  const poster = await open()
  poster.vm.init('/a.png', 'gather')
  await poster.create()
  await flushPromises()
  expect(notice.value?.text).toBe('海报生成失败，请稍后重试')

  paint.mockResolvedValue('data:image/png;base64,')
  await poster.create()
  await flushPromises()
  expect(poster.find('img.poster').exists()).toBe(true)
})

it.each(['screen', 'sheet'])('ends the waiting with its %s', async end => {
  paint.mockReturnValue(new Promise(() => {}))
  const poster = await open()
  poster.vm.init()
  await poster.create()
  if (end === 'screen') poster.unmount()
  else await poster.get('.mask').trigger('click')
  await flushPromises()
  expect(notice.value).toBeUndefined()
})

it('keeps its code until another one is asked for, and credits whoever has signed in since', async () => {
  paint.mockResolvedValue('')
  const { vm, create } = await open()
  vm.init('', 'bargainTask', { bargain_open_id: 1 })
  vm.init('', 'bargainTask', { bargain_open_id: 2 })
  expect(scanned().searchParams.get('bargain_open_id')).toBe('1')
  expect(scanned().searchParams.get('market_invite_uid')).toBe('')
  keep({ userInfo: { uid: 5 } })
  await create()
  expect(scanned().searchParams.get('market_invite_uid')).toBe('5')
  expect(scanned().pathname).toBe('/rule/buyer/a77')

  saveData('qrcodeRule', 'appid')
  vm.init('', 'bargainTask', { bargain_open_id: 2 }, '重置')
  expect(scanned().searchParams.get('bargain_open_id')).toBe('2')
  expect(scanned().pathname).toBe('/rule/buyer/wx1')
})
