/*
 * Runs the prize wheel, from its settings and remaining draws to the draw itself and the list of
 * past prizes. A draw first takes its stake, then picks a prize by weight, hands it over and
 * records it. That order lets a customer who can't pay be refused before anything is won.
 */
import { give } from '../coupons/records'
import { errands } from '../errands/records'
import { orders } from '../orders/records'
import { addPoints, pointsOf } from '../points/records'
import { page, refuse, Reply, type Call, type Endpoints } from '../protocol/call'
import { written, type Operator } from '../protocol/operator'
import { signedIn } from '../users/records'
import { draws, freeDrawsUsed, prizes, wheel, type Prize } from './records'

/** Everybody has some free draws. Each order and errand that is paid for adds one. */
const GIVEN = 3

/**
 * Worked out anew each time from the paid orders and errands: with 2 paid and 4 draws used, 3 + 2
 * - 4 leaves 1.
 */
function freeDraws(operator: Operator, uid: number) {
  const bought = [...orders(operator), ...errands(operator)]
  const paid = bought.filter(order => order.uid === uid && order.paid_at)
  return GIVEN + paid.length - (freeDrawsUsed(operator).get(uid) ?? 0)
}

/** Takes a free draw from the customer or, when they have used them all, its price in points. */
function takeStake(operator: Operator, uid: number) {
  if (freeDraws(operator, uid) > 0) {
    freeDrawsUsed(operator).set(uid, (freeDrawsUsed(operator).get(uid) ?? 0) + 1)
    return
  }
  const { qualifies_type, expend_balance } = wheel(operator)
  if (qualifies_type !== 'BALANCE') refuse('抽奖次数已用完，下单可再得一次')
  // The setting is in whole points and balances are in thousandths, so 5 becomes 5,000.
  const price = expend_balance * 1000
  if (pointsOf(operator, uid).balance < price) refuse('云豆不足，下单可再得一次抽奖机会')
  addPoints(operator, uid, -price, '幸运大转盘抽奖')
}

/**
 * Walks along the weights until the random number is used up. With 20, 20 and 4 in front, 42 falls
 * to 22, 2 and then -2, which picks the third prize. A weight of 0 is never picked, and at least
 * one must be positive for the search to succeed.
 */
function pick(list: Prize[]) {
  let left = Math.random() * list.reduce((sum, { weight }) => sum + weight, 0)
  return list.find(({ weight }) => (left -= weight) < 0)!
}

/**
 * Goods and the empty prize have neither coupon nor points, so nothing is booked for them.
 */
function handOver(operator: Operator, uid: number, { id, coupon, points }: Prize) {
  if (coupon) give(operator, uid, { id: 70 + id, shop_id: 0, ...coupon })
  if (points) addPoints(operator, uid, points * 1000, '幸运大转盘奖品')
}

const drawsOf = ({ operator }: Call, uid: number) => draws(operator).get(uid) ?? []

const kindOf = ({ coupon, points, isGoods }: Prize) =>
  (coupon && 'COUPON') || (points && 'BALANCE') || (isGoods ? 'GOODS' : 'THANKS')

export default {
  '/turntable/config': call => wheel(call.operator),

  '/turntable/prizes': call =>
    prizes(call.operator).map(({ id, name, image }) => ({ id, name, image })),

  '/turntable/qualifies': call => ({ total: freeDraws(call.operator, signedIn(call).uid) }),

  '/turntable/draw': call => {
    const { operator } = call
    const { uid } = signedIn(call)
    if (!wheel(operator).status) refuse('活动已结束')
    takeStake(operator, uid)
    const prize = pick(prizes(operator))
    const { id, name, isGoods } = prize
    const isWin = kindOf(prize) !== 'THANKS'
    handOver(operator, uid, prize)
    // Goods wait to be picked up, while coupons and points have been handed over already.
    const status = isGoods ? 1 : isWin ? 2 : 0
    const draw = { prize, status, time: operator.now() } as const
    // The new draw goes in front, because the list of prizes is shown in stored order.
    draws(operator).set(uid, [draw, ...drawsOf(call, uid)])
    return { id: String(id), name, is_win: isWin ? 1 : 0, result: { status: 1, msg: '' } }
  },

  '/turntable/myPrizes': call => {
    const rows = drawsOf(call, signedIn(call).uid).map(({ prize, status, time }) => ({
      prize_type: kindOf(prize),
      prize_info: { image: prize.image, name: prize.name || '谢谢参与', remarks: prize.remarks },
      status,
      created_at: written(time),
    }))
    // This reply calls the page size per_page, so the field that page names per is renamed.
    const { per, ...reply } = page(rows, call).body
    return new Reply({ ...reply, per_page: per })
  },
} satisfies Endpoints
