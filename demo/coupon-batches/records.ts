import { terms, type HeldCoupon } from '../coupons/records'
import { records } from '../protocol/operator'
import { users } from '../users/records'

const DAY = 86_400

interface Hours {
  start_at: string
  end_at: string
}

const batch = (
  id: number,
  unused: number,
  coupon: ReturnType<typeof terms>,
  more: { num?: number; type?: number; day?: string; open_hours?: Hours[] } = {},
) => ({ id, num: 1, unused, type: 0, day: '', open_hours: [], coupon, ...more })

/** Coupons in limited numbers that can be claimed once a day. */
export const batches = records('batches', () => [
  batch(31, 86, terms('今日外卖神券', { money: '6.00', min_money: '20.00', lifetime: 1 })),
  batch(
    32,
    240,
    terms('奶茶手气券', { kind: 3, random_max_money: '9.90', min_money: '12.00', lifetime: 3 }),
    { num: 2 },
  ),
  batch(
    33,
    500,
    terms('周末大餐券', { kind: 2, discount: '7.5', min_money: '60.00', lifetime: 2 }),
    { type: 1, day: '5,6,0', open_hours: [{ start_at: '10:00', end_at: '22:00' }] },
  ),
  batch(34, 1200, terms('手气无门槛券', { kind: 3, random_max_money: '3.80' })),
  batch(35, 300, terms('逢八会员日·全场满减神券', { money: '18.00', min_money: '88.00' }), {
    type: 2,
    day: '8,18,28',
    open_hours: [
      { start_at: '10:00', end_at: '12:00' },
      { start_at: '17:30', end_at: '20:00' },
    ],
  }),
  batch(36, 0, terms('早餐券', { money: '2.00', min_money: '8.00', lifetime: 1 })),
])

interface Claim {
  uid: number
  time: number
  coupon: Pick<HeldCoupon, 'name' | 'kind' | 'discount' | 'money'>
  /** The state of a claim from before the demo began. Later ones go by the coupon itself. */
  status?: number
  held?: HeldCoupon
}

/** Who has claimed what, the latest first. The seeded customer has done so for two weeks. */
export const claims = records('claims', (operator): Claim[] => {
  const [{ uid }] = users(operator)
  const [daily, luck, weekend] = batches(operator).map(({ coupon }) => coupon)
  return Array.from({ length: 14 }, (_, i) => ({
    uid,
    time: operator.now() - (i + 1) * DAY - i * 617,
    coupon: [daily, { ...luck, money: (1.3 + i * 0.57).toFixed(2) }, daily, weekend][i % 4],
    status: [1, 1, 2, 1, 2, 3][i % 6],
  }))
})
