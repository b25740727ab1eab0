// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { dial } from '@/platform/device/phone'
import { modals } from '@/platform/dialog/dialog'
import { relaunch, start, top } from '@/platform/stack/stack'
import { clearData, saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import { keep } from '@/store/fixture'
import { peek } from '../hand-over'
import { isCanOrder, urlAnalysis } from '.'
import { goLogin } from '../session/login'

vi.mock('@/platform/device/phone', () => ({ dial: vi.fn() }))

const home = '/pages/index/index'
const web = '/pagesCommon/web?title='

// Each screen loads as one that renders nothing, so the tests can follow the stack's URLs without
// mounting real screens.
start({ load: async () => ({ render: () => null }), beforeRelaunch() {}, firstScreen: () => home })
// The two links below that begin with `-https` differ by this prefix: only the one that matches it
// opens the web screen.
Object.assign(systemService, { officialArticlePrefix: 'https://articles.example/' })

// The stack, the storage and the open modals outlive a test, so each case starts again from the
// home screen with none left over.
beforeEach(() => {
  clearData()
  vi.clearAllMocks()
  modals.value = []
  relaunch(home)
})

it.each([
  [null, home],
  ['HTTPS://a.example', web],
  ['-https://a.example', home],
  ['-https://articles.example/1', web],
  ['appid:wx1@page:/pages/user/set', home],
  ['#小程序://云澜/abc', home],
  ['maps://here', web],
  ['page:/pages/shop/shop?shop_id=1', '/pages/shop/shop?shop_id=1'],
  ['page:/pages/tabbar/user-index', '/pages/tabbar/user-index'],
  ['page:/pages/none', home],
  ['TEL:123', home],
])('the link %s leads to %s', (link, url) => {
  urlAnalysis(link, null)
  expect(top.value?.url).toBe(url)
  // The web screen's URL doesn't carry the link, which is handed over under `openUrl`. For every
  // other link nothing may be left there.
  expect(peek('openUrl')).toBe(url === web ? link : undefined)
  expect(dial).not.toHaveBeenCalled()
})

it('dials a number wherever it stands in a link', () => {
  urlAnalysis('https://a.example/?tel:123')
  expect(dial).toHaveBeenCalledWith('123')
  expect(top.value?.url).toBe(home)
})

// In the second case `noJump` keeps the customer where they are, and as `od_allow` is 0 the stop
// notice stays away too. In the third, the text before `&&&` is the notice. The last stops errands
// only, so takeaway goes on without a word.
it.each([
  [{ od_allow: '0' }, '', '/pagesCommon/close-order', undefined],
  [{ od_allow: 0, od_order_stop: 1 }, 'noJump', home, undefined],
  [{ od_order_stop: '1', od_allow_tips: '台风&&&1' }, '', home, '台风'],
  [{ od_order_stop: 1 }, '', home, '平台已禁止下单'],
  [{ od_run_stop: 1 }, '', home, undefined],
])('ordering takeaway with %o %s', (settings, left, url, notice) => {
  useStore().settings = settings
  keep({ settings })
  saveData('jumpCloseOrder', left as 'noJump')
  isCanOrder('takeOut')
  expect([top.value?.url, modals.value[0]?.content]).toEqual([url, notice])
})

// The agency prefers the phone in all three cases. A zone that says nothing follows it, a zone's 0
// overrules it, and `isAudit` leads to the ordinary login even where the zone says 1.
it.each([
  [undefined, false, 'mobile-login/mobile-login'],
  [0, false, 'login/login'],
  [1, true, 'login/login'],
])('a zone that prefers the phone: %s, in review: %s', async (preferred, isAudit, screen) => {
  saveData('agency', { prior_mobile_login: 1 })
  keep({ settings: { prior_mobile_login: preferred, get_phone_mode: 'sms' } })
  saveData('isAudit', isAudit)
  await goLogin({ type: 'goBack', api_status: 0 })
  expect(top.value?.url).toBe(`/pagesLogin/${screen}?type=goBack`)
})
