// @vitest-environment happy-dom
import { Capacitor } from '@capacitor/core'
import { SplashScreen } from '@capacitor/splash-screen'
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { modals, showModal } from '../dialog/dialog'
import { start } from '../stack/stack'
import { closeLaunchScreen } from './launch-screen'

vi.mock('@capacitor/splash-screen', () => ({ SplashScreen: { hide: vi.fn() } }))
vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)

let arrive = () => {}

// The second case wraps `arrive` in a function because `load` replaces the variable later; passed
// directly, it would be the empty function from the start.
it.each([
  ['a question of the start', () => showModal({ content: '接口超时！' })],
  ['the first screen', () => arrive()],
])('stays until there is %s', async (_, happen) => {
  // Both cases share the spy and the dialog queue. The first leaves its dialog open, which would
  // make the second hide the launch screen at once.
  vi.mocked(SplashScreen.hide).mockClear()
  modals.value = []
  start({
    load: () => new Promise(resolve => (arrive = () => resolve({ render: () => null }))),
    beforeRelaunch() {},
    firstScreen: () => '/pages/index/index',
  })
  await closeLaunchScreen()
  expect(SplashScreen.hide).not.toHaveBeenCalled()
  happen()
  // The watcher runs after Vue's next flush, so the call to `hide` can't be seen right after
  // `happen()`.
  await flushPromises()
  expect(SplashScreen.hide).toHaveBeenCalledOnce()
})
