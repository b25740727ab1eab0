// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import type { DetachedWindowAPI } from 'happy-dom'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { notice } from '../dialog/dialog'
import { appVisible, pressBack } from '../stack/stack'
import { messenger } from '.'
import { page } from './frame'
import MessengerHost from './messenger-host.vue'

const { settings } = (window as unknown as { happyDOM: DetachedWindowAPI }).happyDOM
// A response returned here takes the place of the request, so loading a page into the iframe needs
// no network.
settings.fetch.interceptor = { beforeAsyncRequest: async ({ window }) => new window.Response('') }

const host = mount(MessengerHost, { attachTo: document.body })
const answer = { source: 'messenger', ok: true, authResult: { openid: 'o1' } }

const hear = (data: unknown, source: unknown, origin = location.origin) =>
  dispatchEvent(new MessageEvent('message', { data, origin, source: source as Window }))

async function opened() {
  // The plugin call reaches `openPage` only after some promise steps, which the timeout lets
  // finish. Vue then needs a tick to render the iframe.
  await new Promise(resolve => setTimeout(resolve))
  await nextTick()
  return host.find('iframe').element.contentWindow
}

// The open page is shared by all tests, and one of them leaves it open. Closing it also settles
// its promise and uncovers the app.
beforeEach(() => page.value?.close())

it('takes the answer of its own page only, and lies over the app until then', async () => {
  const login = messenger.login()
  const frame = await opened()
  expect(appVisible.value).toBe(false)

  // Each of these two messages has one flaw: the first comes from the wrong window, the second
  // from the wrong origin. Neither may close the page.
  hear(answer, window)
  hear(answer, frame, 'https://elsewhere')
  expect(page.value).toBeDefined()

  hear(answer, frame)
  expect(await login).toEqual({ openid: 'o1' })
  expect(appVisible.value).toBe(true)
})

it('settles every call when the customer goes back', async () => {
  const login = messenger.login()
  await opened()
  expect(pressBack()).toBe(true)
  // Going back closes the page without an answer, which `ask` turns into an error with code "-2".
  // Below, the phone number call resolves without a code instead, and sharing gives false without
  // a toast.
  await expect(login).rejects.toMatchObject({ code: '-2' })

  const phone = messenger.phoneNumber()
  await opened()
  pressBack()
  expect(await phone).not.toHaveProperty('code')

  const shared = messenger.share({ path: '/pages/index/index' }, 'friend')
  await opened()
  pressBack()
  expect(await shared).toBe(false)
  expect(notice.value).toBeUndefined()
})

it('tells the customer of a card that could not be sent', async () => {
  // The data URL is fetched before a page opens, so this failure carries no code and counts as a
  // real one, not as cancelling.
  vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new Error('unreadable'))
  expect(await messenger.share({ path: '/', imageUrl: 'data:image/png' }, 'friend')).toBe(false)
  expect(notice.value?.text).toContain('分享失败')
})

it('does not wait for what happens in a mini-program', async () => {
  await messenger.openMiniProgram('/pagesPay/app-wxpay?payInfo=%7B%7D')
  // The call has resolved while its page is still open. Reading the parameter undoes one layer of
  // encoding, so the path's own `%7B%7D` must come out unchanged.
  const { searchParams } = new URL(page.value!.url)
  expect(searchParams.get('path')).toBe('/pagesPay/app-wxpay?payInfo=%7B%7D')
  expect(searchParams.get('account')).toMatch(/^gh_/)
})

it('says what a browser has not got', async () => {
  await expect(messenger.requestPayment({} as never)).rejects.toMatchObject({
    code: 'UNIMPLEMENTED',
  })
  expect(await messenger.liveRoomStatus(5)).toBe(106)
})
