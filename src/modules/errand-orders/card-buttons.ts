import { isOne, same } from '@/common/values'
import {
  buttonsFrom,
  mayReview,
  offersContact,
  type ArchivedAction,
  type ButtonRow,
} from '../orders'
import { boughtGoods, type RunOrder } from './record'

export type ErrandAction = ArchivedAction | 'payment' | 'againOrder'

const isOwn = ({ open_source }: RunOrder) => same(open_source, 0)

const archived: ButtonRow<RunOrder, ArchivedAction>[] = [
  ['contact', 'lianXiKeFu', offersContact],
  ['evaluate', 'pingJiaShaiDan', order => mayReview(30)(order) && isOwn(order), true],
  ['evaluate', 'chaKanPingJia', mayReview(40)],
]

export const archivedErrandButtons = buttonsFrom(archived)

/** From left to right. */
export const errandButtons = buttonsFrom<RunOrder, ErrandAction>([
  ...archived,
  ['payment', 'liJiZhiFu', ({ status }) => status === 0, true],
  ['againOrder', 'zaiLaiYiDan', order => !isOne(order.run_kind) && !boughtGoods(order)],
])
