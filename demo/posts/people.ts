/*
 * Supplies the made-up neighbours who write on the boards and looks members up by uid. Their uids
 * aren't stored but follow from their position in the table, both in the list of neighbours and in
 * uidOf, so the two agree as long as they count from the same start.
 */
import type { Operator } from '../protocol/operator'
import { users } from '../users/records'

/**
 * The third entry gets 41,003. A name put in between moves the uids of all that follow, so new
 * ones belong at the end.
 */
const FIRST = 41_001

const people = {
  槐荫街老周: ['old-man-light', 1],
  豆豆妈: ['hibiscus', 2],
  木木三: ['woman-blonde-hair-light', 2],
  江边慢跑: ['man-running-light', 1],
  图书馆占座王: ['nerd-face', 1],
  奶茶续命: ['bubble-tea', 2],
  阿哲: ['man-curly-hair-light', 1],
  晚安月亮: ['crescent-moon', 2],
  刘师傅水电: ['man-mechanic-light', 1],
  秀兰: ['lotus', 2],
  一只会写代码但是不太会做饭的猫: ['black-cat', 1],
  北门修车老何: ['wrench', 1],
  小鹿: ['deer', 2],
  'Mr.Q': ['sunglasses', 1],
  柳湾渔夫: ['fishing-pole', 1],
  团团圆圆的外婆: ['old-woman-light', 2],
  今天也要早起: ['sunrise', 2],
  七号楼扫地僧: ['ninja', 1],
  番茄炒蛋不放糖: ['tomato', 2],
  林: ['evergreen-tree', 1],
  考研倒计时: ['hourglass-not-done', 2],
  吉他社长: ['guitar', 1],
  芒果班戟: ['mango', 2],
  社区王姐: ['woman-office-worker-light', 2],
  夜跑五公里: ['running-shoe', 1],
  咸鱼翻身: ['tropical-fish', 1],
  柠檬不酸: ['lemon', 2],
  老城照相馆: ['camera-with-flash', 1],
  阿布: ['dog-face', 1],
  学姐在线收书: ['woman-student-light', 2],
  体育生也有春天: ['basketball', 1],
  momo: ['t-rex', 0],
} satisfies Record<string, [picture: string, gender: number]>

/**
 * Because the table is checked with satisfies, its exact names survive as a type and a misspelt
 * one fails to compile.
 */
export type Name = keyof typeof people

/** Neighbours and fellow students who write on the boards. */
export const neighbours = Object.entries(people).map(([nick_name, [picture, gender]], index) => ({
  uid: FIRST + index,
  nick_name,
  avatar_url: `/avatars/${picture}.png`,
  gender,
}))

export const uidOf = (name: Name) => FIRST + Object.keys(people).indexOf(name)

/**
 * Users come before neighbours if a uid were in both. Nobody found gives an empty list instead of
 * an object, which callers have to expect.
 */
export function memberOf(operator: Operator, id: number) {
  const person = [...users(operator), ...neighbours].find(({ uid }) => uid === id)
  if (!person) return []
  const { uid, nick_name, avatar_url, gender } = person
  return { uid, nick_name, avatar_url, profile: { gender } }
}

/** Whether somebody is played by the operator, and so acts by themselves. */
export const isNeighbour = (uid?: number) => neighbours.some(one => one.uid === uid)
