import { writePosition } from '../maps/position'
import type { Call } from '../protocol/call'
import { toPosition } from '../maps/streets'

interface DeliveryPoint {
  id: number
  name: string
  title: string
  address_pos: string
  price: string
  business_price: string
  shops: number[]
  open_hours: { start_at: string; end_at: string }[]
  son: DeliveryPoint[]
}

const point = (id: number, name: string, u: number, v: number, price = '0'): DeliveryPoint => ({
  id,
  name,
  title: '',
  address_pos: writePosition(toPosition(u, v)),
  price,
  business_price: '0',
  shops: [],
  open_hours: [],
  son: [],
})

/** The places on the campus to which runners deliver. */
export const campusPoints: DeliveryPoint[] = [
  {
    ...point(1, '北区宿舍', 2310, 2340),
    son: [
      point(11, '1栋楼下', 2280, 2330, '1'),
      point(12, '2栋楼下', 2320, 2350, '1'),
      point(13, '3栋楼下', 2360, 2360, '1.5'),
    ],
  },
  {
    ...point(2, '南区宿舍', 2420, 1500),
    son: [point(21, '5栋外卖柜', 2400, 1480, '1'), point(22, '6栋外卖柜', 2440, 1520, '1')],
  },
  // One shop doesn't deliver to the library, to show a point that excludes a shop.
  { ...point(3, '图书馆正门', 1930, 1760, '1'), shops: [1005] },
  {
    ...point(4, '实验楼门岗', 2100, 1960, '1'),
    open_hours: [{ start_at: '08:00:00', end_at: '21:00:00' }],
  },
]

/** The delivery point that an order names, if any. */
export const pointOf = ({ fields }: Pick<Call, 'fields'>) =>
  campusPoints
    .flatMap(point => [point, ...point.son])
    .find(({ id }) => String(id) === fields.preinstall_address_id)
