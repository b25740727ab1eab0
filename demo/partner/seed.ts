import { neighbour } from '../groups/neighbours'
import { longNumber } from '../protocol/operator'

/** Somebody who came through the partner, or through one of the team. */
export interface Member {
  name: string
  user_id?: number
  /** How many invitations lie between them and the partner. */
  level: 1 | 2 | 3
  joined_at: number
}

export interface Sale {
  order_no: string
  at: number
  /** What was paid, in thousandths. */
  paid: number
  /** The partner's own purchases have no buyer. */
  buyer?: Member
  isRefunded?: boolean
}

const HOUR = 3600
const DAY = 24 * HOUR

const joined: [level: Member['level'], daysAgo: number][] = [
  [1, 64],
  [1, 51],
  [2, 40],
  [1, 33],
  [3, 17],
  [2, 9],
  [2, 1],
  [1, 0],
]

/** One of the team has left the city, and lost their account. */
const gone: Omit<Member, 'joined_at'> = { name: '已注销用户', level: 1 }

export const teamSince = (now: number): Member[] => [
  ...joined.map(([level, daysAgo], place): Member => {
    const { user_id, user } = neighbour(place, now)
    return { name: user.nick_name, user_id, level, joined_at: now - daysAgo * DAY }
  }),
  { ...gone, joined_at: now - 80 * DAY },
]

/** Who of the team bought, by their place in it. */
const bought: [hoursAgo: number, buyer: number, yuan: number, isRefunded?: true][] = [
  [1, 7, 36.5],
  [3, 0, 128],
  [21, 1, 58],
  [26, 3, 76.9, true],
  [29, 6, 33],
  [50, 2, 215.5],
  [54, 0, 68],
  [75, 4, 99],
  [101, 5, 46],
  [124, 1, 388],
  [149, 8, 25.9],
  [172, 3, 112],
  [196, 0, 84.2],
  [220, 2, 61],
  [267, 1, 73.5, true],
  [340, 4, 520],
  [412, 0, 45],
  [508, 3, 92.4],
  [604, 1, 66],
  [700, 2, 158],
  [796, 8, 39.9],
  [940, 0, 71],
  [1180, 8, 268],
]

const FIRST_ID = 840_001

export const salesUntil = (now: number, team: Member[]): Sale[] =>
  bought.map(([hoursAgo, buyer, yuan, isRefunded], place) => {
    const at = now - hoursAgo * HOUR
    return {
      order_no: longNumber(at, FIRST_ID + bought.length - place),
      at,
      paid: Math.round(yuan * 1000),
      buyer: team[buyer],
      isRefunded,
    }
  })
