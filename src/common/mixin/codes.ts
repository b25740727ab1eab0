import { is } from '@/platform/shape'
import { decode, type Query } from '@/platform/stack/url'
import { saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { give } from '../hand-over'
import type { Code } from '@/store/types'
import { campaignPages } from '../route/campaigns'
import { goto, rgoto } from '../fun/navigation'
import { outsideUrl, route, type Path, type QueryOf, type Url } from '../route'
import { readCode, zoneOf } from '../route/scanned-code'
import { hasPointInUse, pointChooser } from '../zone/landing'
import { mixinMatchingPreAddress } from './preset-points'

declare module '@/platform/storage' {
  interface Stored {
    /** The user who invited the customer through a link or a QR code. */
    market_invite_uid: Code
  }
}

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The shop of a scanned delivery point; it opens once the customer has confirmed the point. */
    preAddressCodeShopId: string
  }
}

/** Parses a scanned code, and stores the zone and the inviter that it names. */
export function mixinHandleCommonSceneQrcode(text: string) {
  const code = readCode(text)
  const zone = zoneOf(code)
  if (zone) useStore().setZoneID(zone)
  if (code.market_invite_uid) saveData('market_invite_uid', code.market_invite_uid)
  return code
}

/** `readCode` leaves the values percent-encoded. */
const unescaped = (code: Query): Query =>
  Object.fromEntries(Object.entries(code).map(([key, value]) => [decode(key), decode(value)]))

const { bargainTask, ...plainCampaigns } = campaignPages

/** The screen that each kind of code opens. */
const screens = new Map<string, (code: Query) => Url>([
  ...Object.values(plainCampaigns).map(({ code, page }) => [code, () => page] as const),
  ['skyCoupon', () => '/pagesCoupon/sky-coupon'],
  [bargainTask.code, ({ bargain_open_id = '' }) => route(bargainTask.page, { bargain_open_id })],
  [
    'shop',
    ({ id = '', table_id = '' }) =>
      route('/pages/shop/shop', { shop_id: id, table_id, scene: 'scanCode' }),
  ],
  ['good', ({ id = '' }) => route('/pages/shop/goods', { good_id: id })],
  [
    'offlineCodePay',
    ({ shop_name = '', shop_id = '' }) =>
      route('/pagesPay/offline-code-pay', { shop_name, shop_id }),
  ],
  ['runPerfectAddress', code => outsideUrl('/pages/rider/perfect-address' satisfies Path, code)],
])

/** Chooses the delivery point; the home screen then asks the customer to confirm it. */
function choosePoint({ pid = '', sid = '', shop_id = '' }: Query) {
  mixinMatchingPreAddress('wm', { pid, sid })
  useStore().setIndexPageAddressName()
  give('preAddressCodeShopId', is.id(shop_id) ? shop_id : '')
  // The point of an old code may be gone.
  if (!hasPointInUse()) rgoto(pointChooser())
}

function openCode(code: Query) {
  saveData('isShare', true)
  const { type, page, group_mark = '' } = code
  if (type === 'shopgroup') {
    return rgoto(route('/pages/shop/group-shop-list', { group_mark })) === true
  }
  if (type === 'preAddress') choosePoint(code)
  if (page) return rgoto(outsideUrl(page, code)) === true
  return follow(screens.get(type ?? '')?.(code))
}

function follow(url?: Url) {
  if (url) goto(url)
  return Boolean(url)
}

/** Opens the target of a scanned code or a shared shop link. Returns whether there was any. */
export function isJumpPages({ q, jumpType, shop_id = '' }: QueryOf<'/pages/index/index'>) {
  if (q) return openCode(unescaped(mixinHandleCommonSceneQrcode(q)))
  return jumpType === 'shop' && follow(route('/pages/shop/shop', { shop_id }))
}
