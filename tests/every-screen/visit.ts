import type { Page, Route } from 'playwright-core'
import { expect, it } from 'vitest'
import { outsideUrl, type Path, type QueryValues, type Url } from '../../src/common/route'
import { routes } from '../../src/platform/stack/routes'
import { openStarted, type Visit } from '../app'

const notice = { long_id: 20_261_200_610_132 }
const campusTask = { long_id: 20_261_200_610_143 }
const club = { club_id: 301 }
const proxyShop = { shop_id: 1207, type_id: 12 }

/** What the screens are opened with that need to know what to show. */
const queries: { [P in Exclude<Path, Url>]: QueryValues<P> } & {
  [P in Path]?: QueryValues<P>
} = {
  '/pages/live-player-plugin': { room_id: 7 },
  '/pages/shop/shop': { shop_id: 1001 },
  '/pages/shop/shop-proxy': proxyShop,
  '/pages/shop/goods': { good_id: 10010001 },
  '/pages/shop/goods-proxy': { good_id: 12070001, type_id: 12 },
  '/pages/shop/search-goods': { shop_id: 1001 },
  '/pages/shop/search-goods-proxy': proxyShop,
  '/pages/shop/shop-vip': { shop_id: 1403 },
  '/pages/shop/shop-vip-growth-list': { shop_id: 1403 },
  '/pages/shop/license': { shop_id: 1001, type: 'license' },
  '/pages/shop/group-shop-list': { group_mark: 'late-night' },
  '/pages/orders/settlement/settlement': { shop_id: 1001 },
  '/pages/orders/viewOrder': { id: 870001 },
  '/pages/orders/rebates': { order_id: 870005, isPocketOrder: true },
  '/pages/orders/evaluate/shopList': { id: 860001, status: 30 },
  '/pages/orders/evaluate/evaluate': { id: 870001, evaluate_id: 0 },
  '/pages/orders/evaluate/evaluate_rider': { id: 870001 },
  '/pages/rider/form': { id: 12 },
  '/pages/rider/proxy-shop-list': { type_id: 12 },
  '/pages/rider/order/view': { id: 890007 },
  '/pages/rider/order/refund_detail': { run_id: 890011 },
  '/pages/rider/order/run_money_record': { id: 890007 },
  '/pages/rider/rider-route': { run_id: 890005, mark: '' },
  '/pages/rider/perfect-address': { id: 12 },
  '/pages/user/address/new-add': { type: 'add' },
  '/pages/user/address/pre-address': { from: 'deliveryOrder' },
  '/pages/user/help/view': { id: 101 },
  '/pages/user/history-detail-run': { id: 890001 },
  '/pages/user/history-detail-wm': { id: 850001 },
  '/pagesChat/online-chat/online-chat': { group_id: 7001 },
  '/pages/user/complaint/complaint-add': { id: 870001, type: 'delivery' },
  '/pages/user/complaint/complaint-status': { id: 870004, kind: 'ORDER' },
  // Only the zone list opens this one over another screen.
  '/pages/user/cooperation/cooperation-index': { from: 'zone-list-2' },
  '/pagesBargain/bargain-task': { bargain_open_id: 60001 },
  '/pagesClub/club-activity-create': club,
  '/pagesClub/club-activity-detail': { id: 501 },
  '/pagesClub/club-activity-list': club,
  '/pagesClub/club-bg-image': club,
  '/pagesClub/club-cate-club-list': { id: 1 },
  '/pagesClub/club-detail': club,
  '/pagesClub/club-manage': club,
  '/pagesClub/club-member-manage': club,
  '/pagesClub/club-recruit-manage': club,
  '/pagesCampusInfo/all-list': { id: 33 },
  '/pagesCampusInfo/face-comment-list': { id: 610_143, is_anonymous: 0 },
  '/pagesCampusInfo/my-task-order-detail': campusTask,
  '/pagesCampusInfo/service-order-detail': campusTask,
  '/pagesCampusInfo/service-order-list': { id: 31 },
  '/pagesCampusInfo/submit-forms': { id: 31 },
  '/pagesCommon/announce-list': { type: 0 },
  '/pagesCommon/common-rule': { type: 'user' },
  '/pagesCommon/index-2': { custom_page_id: 2 },
  '/pagesExchange/exchange-detail/exchange-detail': { third_exchange_id: 1 },
  '/pagesExchange/exchange-order-detail/exchange-order-detail': {
    quantity: 1,
    third_exchange_id: 1,
  },
  '/pagesExchange/exchange-success/exchange-success': { id: 940_001 },
  '/pagesGroup/group-success/group-success': { id: 870009 },
  '/pagesLogin/complaint-text/complaint-text': { id: 8001 },
  '/pagesPay/app-wxpay': { payInfo: '{}' },
  '/pagesPay/offline-code-pay': { shop_id: 1001, shop_name: '老城牛肉面馆' },
  '/pagesPay/pay-success': { id: 870001, from: 'take' },
  // With nothing to pay for at all, this one is blank.
  '/pagesRecharge/external-recharge/app-recharge': { platform_name: '水费' },
  '/pagesRider/rider-detail': { id: 30007 },
  '/pagesSocialInfo/all-list/all-list': { id: 11 },
  '/pagesSocialInfo/company/company-info-detail': { uid: 41_001 },
  '/pagesSocialInfo/service-order-detail/service-order-detail': notice,
  '/pagesSocialInfo/service-order-list/service-order-list': { id: 12 },
  '/pagesSocialInfo/submit-forms/submit-forms': { id: 12 },
}

const addresses = [...routes.keys()].map(path =>
  outsideUrl(path, queries[path as keyof typeof queries]),
)

/** Some screens share a phone, which opens them one over the other. */
const parts = Array.from({ length: Math.ceil(addresses.length / 16) }, (_, part) =>
  addresses.slice(part * 16, part * 16 + 16),
)

/** What is meant so: empty screens, and a list that is left only by choosing from it. */
const meant = new Set([
  '/pages/live-player-plugin is blank',
  '/pages/user/test is blank',
  '/pagesCommon/zone-list-1 has no way back',
])

/** What is wrong with the screen on top, which may have led on to another one. */
async function wrongs(page: Page) {
  const found = await page.evaluate(() => {
    const screen = document.querySelector<HTMLElement>('.screen.top')!
    const shows = (selector: string) =>
      [...document.querySelectorAll(selector)].some(part =>
        part.checkVisibility({ visibilityProperty: true }),
      )
    const odd = /.*(undefined|NaN|null|\[object).*/.exec(screen.innerText)
    return [
      !screen.querySelector('.page')!.textContent?.trim() &&
        !shows('.top .page :is(img, iframe, canvas, input)') &&
        'is blank',
      odd && `says "${odd[0]}"`,
      shows('.top .loading, .cover, .spinner, .coming-rows') && 'waits',
      !shows('.top [aria-label="返回"], .top [aria-label="首页"], .top nav') && 'has no way back',
    ].flatMap(wrong => (wrong ? `${location.hash.slice(1).split('?')[0]} ${wrong}` : []))
  })
  return found.filter(wrong => !meant.has(wrong))
}

const isAsked = ({ pathname }: URL) => /^\/(api|guest|index)\//.test(pathname)

/** What becomes of a screen's first request. */
const fates = {
  answered: undefined,
  lost: (request: Route) => request.abort(),
  'answered with nothing': (request: Route) => request.fulfill({ json: { status: 1, data: null } }),
}

/** Opens every screen and waits until each has come to rest in a state that is of use. */
export const visitAll = (visitor: Visit, fate: keyof typeof fates) =>
  it.each(parts)('from %s on', async (...part) => {
    const { page, faults, go, settled } = await openStarted(visitor)

    // What only customers may ask is asked only once somebody is signed in.
    page.on('response', async response => {
      if (!isAsked(new URL(response.url()))) return
      const reply = await response.json().catch(() => undefined)
      if (reply?.status === -1) faults.push(`${new URL(response.url()).pathname} wants a login`)
    })

    const answer = fates[fate]
    let isFirst = false
    // One handler for the whole visit: whenever the last one goes, the browser can lose a request.
    if (answer)
      await page.route(isAsked, request => {
        if (!isFirst) return request.fallback()
        isFirst = false
        return answer(request)
      })

    const found: string[] = []
    for (const address of part) {
      isFirst = true
      // A screen that has closed itself may still be on its way out, behind the one below.
      const before = await page.locator('.screen.top').first().elementHandle()
      await go(address)
      await page.waitForFunction(last => document.querySelector('.screen.top') !== last, before)

      const until = Date.now() + 20_000
      let wrong: string[]
      do {
        await settled()
        const dialog = page.locator('dialog[open] button').first()
        if (await dialog.isVisible()) await dialog.click()
        wrong = await wrongs(page)
      } while (wrong.length && Date.now() < until)
      isFirst = false
      found.push(...[...wrong, ...faults.splice(0)].map(what => `${address}: ${what}`))
    }
    expect(found).toEqual([])
  })
