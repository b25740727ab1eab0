/*
 * Decides which buttons an errand's card offers, by tables of an action, a caption key and a
 * condition on the order. The live card takes over the archive's rows and adds paying and ordering
 * again.
 */
import {
  buttonsFrom,
  mayReview,
  offersContact,
  type ArchivedAction,
  type ButtonRow,
} from '../orders'
import { isOwn, isRepeatable } from './mode'
import type { RunOrder } from './record'

export type ErrandCardAction = ArchivedAction | 'payment' | 'againOrder'

/**
 * Writing a review needs an own order; looking at one doesn't.
 */
const archived: ButtonRow<RunOrder, ArchivedAction>[] = [
  ['contact', 'lianXiKeFu', offersContact],
  ['evaluate', 'pingJiaShaiDan', order => mayReview(30)(order) && isOwn(order), true],
  ['evaluate', 'chaKanPingJia', mayReview(40)],
]

export const archivedErrandButtons = buttonsFrom(archived)

/** From left to right. */
export const errandCardButtons = buttonsFrom<RunOrder, ErrandCardAction>([
  ...archived,
  ['payment', 'liJiZhiFu', ({ status }) => status === 0, true],
  ['againOrder', 'zaiLaiYiDan', isRepeatable],
])
