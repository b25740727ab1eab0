/*
 * Drives `__checkUpdate` through whole runs: each test picks a platform, queues server replies,
 * starts the check and then reads what the customer would see. The API, the downloads and the way
 * out of the app are mocked, while dialogs and toasts are real and are read from `modals` and
 * `notice`. Where a dialog is expected, the check can't be awaited at once, because it stays
 * pending until the test closes the modal.
 */
import { Capacitor } from '@capacitor/core'
import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { updateLatestBuyer } from '@/api/api-list'
import { openOutside } from '@/platform/device/app'
import { download, installPackage, installPages } from '@/platform/device/package'
import { modals, notice, showToast } from '@/platform/dialog/dialog'
import { clearData } from '@/platform/storage'
import { __checkUpdate } from '.'

vi.mock('@/api/api-list', () => ({ updateLatestBuyer: vi.fn() }))
vi.mock('@/platform/device/app', () => ({ openOutside: vi.fn() }))
// `restart` is declared further down, which works because `installPages` reads it only when
// called.
vi.mock('@/platform/device/package', () => ({
  download: vi.fn(async () => '/data/tovira.apk'),
  installPackage: vi.fn(async () => {}),
  installPages: vi.fn(async () => restart),
}))

const restart = vi.fn()

/**
 * Status 1 without an update sends the check on to the next kind, whereas `refused` ends it there.
 */
const none = { status: 1, msg: '', data: { is_update: 0 } }
const refused = { status: 0, msg: '维护中', data: null }
const offer = (downurl: unknown, more: object = {}) => ({
  status: 1,
  msg: '',
  data: {
    is_update: 1,
    version: '1.7.0',
    news: '更快 *更稳 *更好',
    force: '0',
    downurl,
    ...more,
  },
})

const on = (platform: string) => vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform)
/**
 * Replies are used up in order: the first answers the question about the app, the second the one
 * about its web files.
 */
const answer = (...replies: object[]) => {
  for (const reply of replies) vi.mocked(updateLatestBuyer).mockResolvedValueOnce(reply as never)
}
const dialog = () => vi.waitUntil(() => modals.value[0])

// Clearing a mock only forgets its calls, so the reset is needed to drop replies left in the
// queue. The empty toast gives `notice` a known text to compare with, and clearing the storage
// forgets `isUpdateOffered`, as in a new visit.
beforeEach(() => {
  vi.clearAllMocks()
  vi.mocked(updateLatestBuyer).mockReset()
  modals.value = []
  showToast('')
  clearData()
})
afterEach(() => vi.restoreAllMocks())

it.each([
  ['nothing new', [none, none], false, ''],
  ['nothing new, asked for', [none, none], true, '当前已是最新版本'],
  ['refused', [refused], false, ''],
  ['refused, asked for', [refused], true, '维护中'],
  ['pages refused, asked for', [none, refused], true, '维护中'],
  ['a package of another kind', [offer('https://x/app.ipa')], true, ''],
  ['a package from an unsafe address', [offer('http://x/app.apk')], true, ''],
  ['no address', [offer(null)], true, ''],
  ['pages from an unsafe address', [none, offer('http://x/app.wgt')], true, ''],
])('Android, %s: only a toast, if any', async (_, replies, showTips, toast) => {
  on('android')
  answer(...replies)
  await __checkUpdate(showTips)
  // One question for each queued reply: a refusal or an unusable offer ends the check without
  // asking about the next kind.
  expect(updateLatestBuyer).toHaveBeenCalledTimes(replies.length)
  expect(notice.value?.text).toBe(toast)
  expect(modals.value).toEqual([])
  expect(installPages).not.toHaveBeenCalled()
})

it('downloads and installs the package that the customer agrees to', async () => {
  on('android')
  // The ending is looked for anywhere in the address, so a query after it does no harm.
  answer(offer('https://x/app.apk?v=2'))
  vi.mocked(download).mockImplementationOnce(async (_, onProgress) => {
    onProgress?.(0.2567)
    expect(notice.value?.text).toBe('文件下载中...\n进度:25.67%')
    return '/data/tovira.apk'
  })
  const check = __checkUpdate()
  const { content, showCancel, close } = await dialog()
  expect(content).toBe('版本号：1.7.0\n更快\n更稳 *更好')
  expect(showCancel).toBe(true)
  close({ confirm: true })
  await check
  expect(installPackage).toHaveBeenCalledWith('/data/tovira.apk')
  expect(notice.value).toBeUndefined()
})

it('leaves no way past a forced update, and iPhones get theirs outside the app', async () => {
  on('ios')
  answer(offer('https://store/app', { force: '1' }))
  const check = __checkUpdate()
  const { showCancel, close } = await dialog()
  expect(showCancel).toBe(false)
  close({ confirm: true })
  await check
  expect(openOutside).toHaveBeenCalledWith('https://store/app')
  expect(download).not.toHaveBeenCalled()
})

// The four calls share one storage. The first sets `isUpdateOffered`, which stops the second,
// while `force` and `showTips` each get past it.
it('offers an update once a visit, unless it is forced or asked for', async () => {
  on('ios')
  const optional = offer('https://store/app')
  const forced = offer('https://store/app', { force: 1 })
  const isOffered = async (reply: object, showTips?: boolean) => {
    answer(reply)
    __checkUpdate(showTips)
    // A modal may rightly never come, so this lets pending promises settle instead of waiting for
    // one as `dialog` does.
    await flushPromises()
    const [modal] = modals.value
    modal?.close({ cancel: true })
    return Boolean(modal)
  }
  expect(await isOffered(optional)).toBe(true)
  expect(await isOffered(optional)).toBe(false)
  expect(await isOffered(forced)).toBe(true)
  expect(await isOffered(optional, true)).toBe(true)
})

// An address needs "http" somewhere in it and a scheme that isn't blocked. `URL` drops leading
// control characters, tabs and line breaks and lowercases the scheme, so the disguised one reads
// as `javascript:`. "/http" has no scheme and makes `URL` throw.
it.each([
  ['http://store/app', true],
  ['itms-apps://store/app?from=http', true],
  ['itms-services://?action=download-manifest&url=https://x/app.plist', true],
  ['itms-apps://store/app', false],
  ['javascript:alert(1)//http', false],
  [' \u0001Java\tScr\nipt:alert(1)//http', false],
  ['DATA:text/html,<script>alert(1)</script>http', false],
  ['blob:https://x/1', false],
  ['/http', false],
])('outside Android, %j is offered: %s', async (url, isOffered) => {
  on('ios')
  answer(offer(url))
  __checkUpdate()
  await flushPromises()
  modals.value[0]?.close({ confirm: true })
  await flushPromises()
  expect(vi.mocked(openOutside).mock.calls).toEqual(isOffered ? [[url]] : [])
})

it('starts anew with the pages that were installed', async () => {
  on('android')
  answer(none, offer('https://x/app.wgt'))
  const check = __checkUpdate()
  const { content, close } = await dialog()
  expect(content).toBe('少量配置更新完毕，请重新打开')
  // The new pages start only after the customer has closed the notice.
  expect(restart).not.toHaveBeenCalled()
  close({ confirm: true })
  await check
  expect(restart).toHaveBeenCalled()
})
