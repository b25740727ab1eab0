// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, shallowReactive } from 'vue'
import { notice } from '@/platform/dialog/dialog'
import type { Box, Code } from '@/platform/paint/paint'
import { screenKey } from '@/platform/stack/hooks'
import { saveData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import type { Share } from '@/modules/share'
import QvPoster from './qv-poster.vue'

/**
 * Vitest moves `vi.mock` above the imports, so the function that its factory hands out has to be
 * hoisted as well.
 */
const paint = vi.hoisted(() => vi.fn())
vi.mock('@/platform/paint/once', () => ({ paintOnce: () => paint }))

async function open() {
  const poster = shallowReactive<Share['poster']>({ show: false })
  const global = { provide: { [screenKey]: { screen: {} } } }
  const widget = mount(QvPoster, {
    props: { share: { kind: 'bargainTask', poster, send: async () => true } },
    global,
  })
  // The poster is shown only after mounting, because the widget is meant to react to the change in
  // the shared object. The same object is returned, so that a test can change it again.
  Object.assign(poster, { show: true, background: '/a.png', items: { bargain_open_id: 1 } })
  await nextTick()
  const [, create] = widget.findAll('button')
  return Object.assign(widget, { poster, create: () => create.trigger('click') })
}

/**
 * Reads the address in the code of the latest drawing, which is the second item of the box. The
 * base is there so that an address without a host can be parsed too.
 */
const scanned = () => {
  const { items } = paint.mock.lastCall![0] as Box
  return new URL((items[1] as Code).code, 'https://share.example')
}

// The rule decides how the path ends: 'uid' gives `a77` from the agency, and 'appid' gives `wx1`.
beforeEach(() => {
  paint.mockReset()
  saveData('agency', { uid: 77 })
  saveData('appId', 'wx1')
  saveData('qrcodeRule', 'uid')
})

it('waits for the poster that is being drawn', async () => {
  let finish = (_: string) => {}
  // Keeps the drawing pending until the test calls `finish`, so that the notice can be seen in
  // between.
  paint.mockReturnValue(new Promise(resolve => (finish = resolve)))
  const poster = await open()
  await poster.create()
  expect(notice.value?.text).toBe('海报生成中...')

  finish('data:image/png;base64,')
  await flushPromises()
  expect(poster.find('img.poster').exists()).toBe(true)
  expect(notice.value).toBeUndefined()
})

it('ends the waiting when the poster fails, and draws it anew at the next tap', async () => {
  // Keeps the expected failure out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  paint.mockRejectedValue(new Error())
  const poster = await open()
  await poster.create()
  await flushPromises()
  expect(notice.value?.text).toBe('海报生成失败，请稍后重试')

  // The failed drawing must not be kept: the second tap has to paint again and get this result.
  paint.mockResolvedValue('data:image/png;base64,')
  await poster.create()
  await flushPromises()
  expect(poster.find('img.poster').exists()).toBe(true)
})

it.each(['screen', 'sheet'])('ends the waiting with its %s', async end => {
  // This drawing never settles, so the notice can only go away because the screen or the sheet
  // does.
  paint.mockReturnValue(new Promise(() => {}))
  const poster = await open()
  await poster.create()
  if (end === 'screen') poster.unmount()
  else await poster.get('.mask').trigger('click')
  await flushPromises()
  expect(notice.value).toBeUndefined()
})

it('opens what was shared last, and credits whoever has signed in since it was drawn', async () => {
  paint.mockResolvedValue('')
  const { poster, create } = await open()
  // No tap has happened yet: opening the sheet starts the drawing by itself, and so does the
  // change of items below.
  expect(scanned().searchParams.get('type')).toBe('bargainTask')
  poster.items = { bargain_open_id: 2 }
  await nextTick()
  expect(scanned().searchParams.get('bargain_open_id')).toBe('2')
  expect(scanned().searchParams.get('market_invite_uid')).toBe('')
  expect(scanned().pathname).toBe('/rule/buyer/a77')

  // Signing in changes nothing in the shared object. The tap must therefore notice that the drawn
  // code is out of date, and paint one with the new uid and rule.
  keep({ userInfo: { uid: 5 } })
  saveData('qrcodeRule', 'appid')
  await create()
  expect(scanned().searchParams.get('market_invite_uid')).toBe('5')
  expect(scanned().pathname).toBe('/rule/buyer/wx1')
})
