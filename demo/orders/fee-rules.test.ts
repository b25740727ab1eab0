/*
 * Asks for the price of a noodle order at several times of day and compares the delivery fee. The
 * order goes to the shop's own position, so distance adds nothing to the basic 2 yuan.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { command } from '../protocol/control'
import { shops } from '../shops/catalogue'

const at = (time: string) => `2030-05-01T${time}:00`

// Night begins with 22:00 and ends before 06:00. A promised time outweighs the clock: at 05:00, a
// delivery for 06:00 costs 2, not 4.
it.each([
  ['21:59', '', 2],
  ['22:00', '', 4],
  ['05:50', '', 4],
  ['12:00', '23:00', 4],
  ['05:00', '06:00', 2],
])(
  'charges for the night by the promised time, else the present: %s %s',
  async (now, promised, fee) => {
    const demo = callOperator()
    command(demo.operator, { clock: at(now) })
    const { id, coordinate, goods } = shops(demo.operator).find(({ id }) => id === 1001)!
    const good = goods.find(({ title }) => title === '重庆小面')!
    const order = {
      kind: 0,
      position: coordinate,
      promise_time: promised && Date.parse(at(promised)) / 1000,
      shops: JSON.stringify([{ id }]),
      goods: JSON.stringify([{ id: good.id, quantity: 2, spec_id: 0, taste_ids: [] }]),
    }
    const { data } = await demo.ask('/order/calculate_price', order, await demo.signIn())
    expect(data.sum_rider_fee).toBe(fee)
  },
)
