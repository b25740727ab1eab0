import type { Line } from '@/platform/map-view/map-line.vue'
import { readPoint } from '@/platform/map-view/point'
import type { Position } from '@/store/types'
import { tell, type Answered } from '../map-service'
import type { Route } from './answers'
import { get } from './client'

async function ride(origin: Position, destination: Position) {
  const { data } = await get<{ data?: Route | null }>('/v4/direction/bicycling', {
    origin,
    destination,
  })
  return data ?? {}
}

/** Plans a bicycle route. If there is none, the answer has no `paths`. */
export const getNavigation = (
  origin: Position,
  destination: Position,
  answered?: Answered<Route>,
) => tell(ride(origin, destination), answered)

/** The colours of a route's legs, in their order. */
export const ColorList = [
  { title: '森绿', name: 'green', color: '#39b54a' },
  { title: '嫣红', name: 'red', color: '#e54d42' },
  { title: '桔橙', name: 'orange', color: '#f37b1d' },
  { title: '明黄', name: 'yellow', color: '#fbbd08' },
  { title: '橄榄', name: 'olive', color: '#8dc63f' },
  { title: '天青', name: 'cyan', color: '#1cbbb4' },
  { title: '海蓝', name: 'blue', color: '#0081ff' },
  { title: '姹紫', name: 'purple', color: '#6739b6' },
  { title: '木槿', name: 'mauve', color: '#9c26b0' },
  { title: '桃粉', name: 'pink', color: '#e03997' },
  { title: '棕褐', name: 'brown', color: '#a5673f' },
  { title: '玄灰', name: 'grey', color: '#8799a3' },
  { title: '草灰', name: 'gray', color: '#aaaaaa' },
  { title: '墨黑', name: 'black', color: '#333333' },
  { title: '雅白', name: 'white', color: '#ffffff' },
]

/** The points of a planned route; undefined if there is none. */
export const pointsAlong = ({ paths }: Route) =>
  paths?.[0]?.steps
    ?.flatMap(step => step.polyline.split(';'))
    .flatMap(place => readPoint(place) ?? [])

/** How a planned route looks on a map. */
export const routeStyle: Omit<Line, 'points'> = {
  color: ColorList[0].color,
  width: 8,
  borderColor: '#FFFFFF',
  borderWidth: 2,
  dottedLine: true,
}

/**
 * Calls `answered` with one map line for each leg between the stops, as the routes arrive. A leg
 * without a route repeats the points of the previous line.
 */
export function writeNavigation(stops: Position[], answered?: Answered<Line>) {
  const line: Line = { ...routeStyle, points: [] }
  stops.slice(1).forEach((destination, leg) =>
    getNavigation(stops[leg], destination, route => {
      line.points = pointsAlong(route) ?? line.points
      line.color = ColorList[leg]?.color ?? line.color
      answered?.({ ...line })
    }),
  )
}
