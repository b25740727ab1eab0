import { distance, handleOssImage } from '@/common/fun'
import { clockOf } from '@/common/mixin'
import { code } from '@/common/values'
import { readPoint } from '@/platform/map-view/point'
import type { Code, Position } from '@/store/types'
import { mapPlace, noRiderPicture, type Tracking } from '../orders'

/** The way that the server has planned for an errand's runner. */
interface RiderRoute {
  /** As that of the errand. */
  status: Code
  /** Longitude and latitude of each point, from the start. */
  route_points?: Code[][] | null
  shop_position?: Position
  buyer_position?: Position
  rider_position?: Position
  /** What is left of the way, in metres and in seconds. */
  distance?: Code
  time_remain?: Code
  rider_name?: string
  rider_phone?: string
}

declare module '@/api/replies' {
  interface Replies {
    '/run/getRiderRoute': RiderRoute
  }
}

export const isArrived = ({ status }: RiderRoute) => code(status) === 30

/** The callout of a runner who is still on the way. */
function arrival(route: RiderRoute, target: string, now: number) {
  const time = clockOf(now + Number(route.time_remain || 0))
  const event = target === '取货地址' ? '前到达取货地址' : '前送达'
  return `剩余距离${distance(route.distance ?? '')}\n预计${time}${event}`
}

/** The route as a map shows it at a moment in Unix seconds; undefined if none is planned. */
export function routeOnMap(route: RiderRoute, now: number): Tracking | undefined {
  const { status, shop_position: shop, buyer_position: buyer, rider_position } = route
  const points = (route.route_points ?? []).flatMap(pair => readPoint(pair.join()) ?? [])
  const [start] = points
  if (!start) return undefined

  const isFetching = code(status) === 20 && shop && shop !== buyer
  const end = isFetching
    ? mapPlace('取货地址', shop, '/fixed/buyer/map/fetch.png')
    : mapPlace('收货地址', buyer, '/fixed/buyer/map/end.png')
  const rider = mapPlace('骑手位置', rider_position, noRiderPicture)
  const picture = handleOssImage('/fixed/buyer/map/start.png')
  return {
    ends: [{ title: '起点', point: start, picture }, ...(end ? [end] : [])],
    // Once all is done, the runner waits at the start to show the way again.
    rider: rider && {
      ...rider,
      ...(isArrived(route)
        ? { point: start, callout: '' }
        : { callout: arrival(route, end?.title ?? '', now) }),
    },
    line: { points, color: '#f37a1f', width: 6, arrowLine: true },
    seen: points,
    width: 30,
  }
}
