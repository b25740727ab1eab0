import { handleOssImage } from '@/common/fun'
import { mixinIsTrue, mixinSizeOf } from '@/common/mixin'
import { code } from '@/common/values'
import type { Line } from '@/platform/map-view/map-line.vue'
import { readPoint, type Point } from '@/platform/map-view/point'
import type { Settings } from '@/store/types'
import { isDelivered, type Order, type Rider } from './record'

declare module '@/store/types' {
  interface Settings {
    /** 0: customers don't see who delivers. */
    show_rider_phone?: Code
  }
}

/** Runners with this id or a higher one work for outside services, which report no position. */
const firstForeignRider = 66_666_666

export const noRiderPicture = '/fixed/buyer/map/header_48-act.png'

/** The current runner. An order can be handed on twice, and the last runner counts. */
export function lastRider(order: Order): Rider | undefined {
  const [rider, phone] =
    [
      [order.third_rider, order.rider_private_phone_3] as const,
      [order.sec_rider, order.rider_private_phone_2] as const,
      [order.rider, order.rider_private_phone] as const,
    ].find(([rider]) => mixinSizeOf(rider)) ?? []
  if (!rider) return undefined
  return {
    ...rider,
    mobile: phone || rider.mobile,
    avatar_url: rider.avatar_url || noRiderPicture,
  }
}

/** The runner to show; undefined if the operator hides runners or none is delivering. */
export function shownRider(order: Order, { show_rider_phone }: Settings) {
  const isHidden = code(show_rider_phone) === 0 || mixinIsTrue(order.platform_run_cancel)
  return isHidden || !isDelivered(order) ? undefined : lastRider(order)
}

export const riderName = ({ realname, nick_name }: Rider) => realname || nick_name || ''

function hasMap(order: Order) {
  const { rider, sec_rider, status } = order
  return (
    !(Number(rider?.uid) >= firstForeignRider) &&
    Boolean(rider?.position || sec_rider?.position) &&
    !mixinIsTrue(order.platform_run_cancel) &&
    isDelivered(order) &&
    status >= 20 &&
    status < 30
  )
}

interface Place {
  title: string
  point: Point
  picture?: string
}

/** A runner on the way, as a map shows it. */
export interface Tracking {
  ends: Place[]
  /** The callout is the title unless it says more. */
  rider?: Place & { callout?: string }
  line?: Line
  /** The points that must be in view. */
  seen: Point[]
  /** The width of the markers, in pixels. */
  width: number
}

/** A place on the map; undefined if nobody knows where it is. */
export const mapPlace = (
  title: string,
  position: string | undefined,
  picture: string | undefined,
): Place | undefined => {
  const point = readPoint(position ?? '')
  return point && { title, point, picture: handleOssImage(picture) }
}

/**
 * The map's markers and the runner's route, which leads first to the shop and then to the buyer.
 */
export function tracking(order: Order): Tracking | undefined {
  if (!hasMap(order)) return undefined
  const [{ status, shop_info }] = order.shops
  const runner = lastRider(order)
  const rider = mapPlace('骑手位置', runner?.position, runner?.avatar_url)
  const shop = mapPlace('店铺位置', shop_info.coordinate, shop_info.image_url)
  const buyer = mapPlace('买家位置', order.position, '/fixed/buyer/map/end.png')
  const ends = [buyer, shop].filter(end => end !== undefined)
  const target = status < 20 ? shop : buyer
  const width = 38
  if (!rider || !target) {
    return { rider, ends, seen: [...ends, rider].flatMap(place => place?.point ?? []), width }
  }
  const way = [rider.point, target.point]
  const line = { points: way, color: '#f37a1f', width: 5, arrowLine: true }
  return { rider, ends, line, seen: way, width }
}
