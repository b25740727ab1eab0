/*
 * Keeps the wheel's prizes and settings, each customer's draws and the count of free draws used,
 * separately for each operator. The seeded draws are built from the prizes and users of the same
 * operator, and point to the prize objects themselves.
 */
import { terms } from '../coupons/records'
import { writePosition } from '../maps/position'
import { toPosition } from '../maps/streets'
import { records } from '../protocol/operator'
import { users } from '../users/records'
import { drawsBefore, type Status } from './seed'

type Terms = ReturnType<typeof terms>

export interface Prize {
  id: number
  name: string
  image: string
  remarks: string
  /** How often it is drawn, compared with the others. */
  weight: number
  /** A prize is a coupon, points, goods to be picked up, or nothing. */
  coupon?: Terms
  /**
   * In whole points; the account counts in thousandths, so 10 is booked as 10,000.
   */
  points?: number
  isGoods?: boolean
}

/**
 * The names and remarks of the prizes repeat these amounts as text, so both must change together:
 * 5.00 off from 20.00 appears as 5元外卖券 and 满20元可用.
 */
const takeaway = terms('大转盘外卖券', { money: '5.00', min_money: '20.00' })
const errand = terms('大转盘跑腿券', { money: '3.00', min_money: '8.00', uses: 1 })
const discount = terms('大转盘折扣券', { kind: 2, discount: '8.8', min_money: '30.00' })

/** In the order in which they lie around the start button. */
export const prizes = records('prizes', () => {
  // The weights add up to 100, so each can be read as a percentage.
  const list: Omit<Prize, 'id' | 'image'>[] = [
    { name: '10云豆', remarks: '已存入云豆账户', weight: 20, points: 10 },
    { name: '5元外卖券', remarks: '满20元可用，7天内有效', weight: 20, coupon: takeaway },
    { name: '云澜马克杯', remarks: '陶瓷，350毫升', weight: 4, isGoods: true },
    { name: '3元跑腿券', remarks: '满8元可用，7天内有效', weight: 18, coupon: errand },
    { name: '', remarks: '好运正在路上', weight: 14 },
    { name: '8.8折外卖券', remarks: '满30元可用，7天内有效', weight: 16, coupon: discount },
    { name: '88云豆', remarks: '已存入云豆账户', weight: 5, points: 88 },
    { name: '晴雨两用伞', remarks: '颜色随机', weight: 3, isGoods: true },
  ]
  // Matched to the list by position, so both need the same order and length. Ids follow the
  // position too, and the seeded draws refer to them: a prize inserted in the middle would change
  // what those draws won.
  const pictures = ['coin', 'takeaway', 'cup', 'errand', 'thanks', 'discount', 'coins', 'umbrella']
  return list.map((prize, index) => ({
    ...prize,
    id: index + 1,
    image: `/prizes/${pictures[index]}.png`,
  }))
})

export const wheel = records('wheel', () => ({
  status: 1,
  show_page: ['PAY', 'ORDER_LIST', 'MY'],
  background_image: '',
  share_title: '云澜幸运大转盘，云豆、神券抽不停',
  share_image: '/fixed/buyer/wheel/share-card.png',
  share_poster: '/fixed/buyer/wheel/poster.png',
  qualifies_type: 'BALANCE',
  expend_balance: 5,
  receive_address: '文庙街88号云澜生活服务中心（每天9:00至18:00）',
  receive_position: writePosition(toPosition(-420, 260)),
  receive_link: '09908602024',
}))

export interface Draw {
  prize: Prize
  status: Status
  time: number
}

const DAY = 86_400

/** All draws by uid, the newest first. */
export const draws = records('draws', operator => {
  // The seed names prizes by id, which is one more than the index. [3, 1, 6] becomes the mug at
  // index 2, waiting to be picked up since six days ago.
  const list = drawsBefore.map(([prize, status, daysAgo]) => ({
    prize: prizes(operator)[prize - 1],
    status,
    time: operator.now() - daysAgo * DAY,
  }))
  // Only the first user in the list has a history; for the others the map has no entry.
  return new Map<number, Draw[]>([[users(operator)[0].uid, list]])
})

/** How many free draws each customer has used. */
export const freeDrawsUsed = records('freeDrawsUsed', () => new Map<number, number>())
