// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { nextTick } from 'vue'
import { screenKey } from '@/platform/stack/hooks'
import { clearData } from '@/platform/storage'
import { keep } from '@/store/fixture'
import type { Settings } from '@/store/types'
import QvCommonNotice from './qv-common-notice.vue'

/**
 * The base for all cases: `enter_show` of '0' means once for each kind of screen, and the errand
 * screen is switched off.
 */
const settings: Settings = { enter_title: '公告', enter_show: '0', open_popup_run: '0' }

// What has been shown is remembered in storage, so it must be emptied or the order of the tests
// would matter.
beforeEach(clearData)

/**
 * Mounts a new component each time, so whatever keeps the notice from showing twice has to outlast
 * the component.
 */
async function isShown(kind: 'wm' | 'run' | 'campus', changes: Settings = {}) {
  keep({ settings: { ...settings, ...changes } })
  const notice = mount(QvCommonNotice, { global: { provide: { [screenKey]: { screen: {} } } } })
  notice.vm.isEnterShow(kind)
  await nextTick()
  return notice.text().includes('公告')
}

it('shows once for each kind of screen, and once more after a time of showing always', async () => {
  expect(await isShown('wm')).toBe(true)
  expect(await isShown('wm')).toBe(false)
  expect(await isShown('campus')).toBe(true)

  expect(await isShown('wm', { enter_show: 1 })).toBe(true)
  expect(await isShown('wm', { enter_show: 1 })).toBe(true)
  // Showing always has wiped the memory of the first time, so the notice comes once more and then
  // stays away.
  expect(await isShown('wm')).toBe(true)
  expect(await isShown('wm')).toBe(false)
})

it.each<[string, 'wm' | 'run', Settings]>([
  ['the screen is switched off', 'run', {}],
  ['there is nothing to say', 'wm', { enter_title: '' }],
  ['the switch has another value', 'wm', { enter_show: 2 }],
])('does not show when %s, and still may later', async (_, kind, changes) => {
  expect(await isShown(kind, changes)).toBe(false)
  // A call that showed nothing must not use up the one showing: with the usual settings the notice
  // still appears.
  expect(await isShown('wm')).toBe(true)
})
