/** A part of a day in which an errand can be done. The pickers' indexes say which of all it is. */
export interface ErrandWindow {
  leftName: string
  rightTitle: string
  rightName: string
  /** When it ends, in Unix seconds. */
  time: number
  /** 0 today, 1 tomorrow, 2 the day after. */
  leftCurIndex: number
  rightCurIndex: number
}

export const windowDays = ['今天', '明天', '后天']

const parts = [
  { rightTitle: '上午', rightName: '8:00 ~ 11:30', end: [11, 30] },
  { rightTitle: '中午', rightName: '11:30 ~ 14:00', end: [14, 0] },
  { rightTitle: '下午', rightName: '14:00 ~ 20:00', end: [20, 0] },
]

/** A window that is about to end is no longer offered. */
const LEAST_LEFT = 120

export const openWindows = (now: Date): ErrandWindow[] =>
  windowDays
    .flatMap((leftName, leftCurIndex) =>
      parts.map(({ end: [hour, minute], ...part }, rightCurIndex) => {
        const date = now.getDate() + leftCurIndex
        const end = new Date(now.getFullYear(), now.getMonth(), date, hour, minute)
        return { leftName, ...part, time: end.getTime() / 1000, leftCurIndex, rightCurIndex }
      }),
    )
    .filter(({ time }) => time >= now.getTime() / 1000 + LEAST_LEFT)

/** The window at a place or, if that is over, the one that comes next. */
export const windowFrom = (windows: readonly ErrandWindow[], day: number, part = 0) =>
  windows.find(
    ({ leftCurIndex, rightCurIndex }) =>
      leftCurIndex > day || (leftCurIndex === day && rightCurIndex >= part),
  )!
