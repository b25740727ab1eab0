// @vitest-environment happy-dom
import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { expect, it, vi } from 'vitest'
import { depth, holdBack, push, start } from '../stack/stack'
import { followBackButton } from './back-button'

// The mock also reaches the dynamic import inside `followBackButton`, so the handler is registered
// on this spy.
vi.mock('@capacitor/app', () => ({ App: { addListener: vi.fn(), minimizeApp: vi.fn() } }))

it('closes what lies on the screen, then the screen, and leaves the app last', async () => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android')
  await followBackButton()
  // The second argument is the handler that Android would call, so `press()` stands for one tap on
  // the back button.
  const [event, press] = vi.mocked(App.addListener).mock.calls[0] as unknown as [string, () => void]
  expect(event).toBe('backButton')

  start({
    load: async () => ({ render: () => null }),
    beforeRelaunch() {},
    firstScreen: () => '/pages/index/index',
  })
  push('/pages/user/set')
  // The hold releases itself and returns true, which uses up the first press and leaves both
  // screens in place.
  const release = holdBack(() => (release(), true))

  press()
  expect(depth.value).toBe(2)
  press()
  expect(depth.value).toBe(1)
  expect(App.minimizeApp).not.toHaveBeenCalled()
  // With one screen left, `pressBack` reports that nothing was closed.
  press()
  expect(App.minimizeApp).toHaveBeenCalledOnce()
})
