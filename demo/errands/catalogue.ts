import { refuse, type Call } from '../protocol/call'
import { records, type Operator } from '../protocol/operator'
import { buy, fetch, send } from './goods-types'
import type { Seed } from './seed'
import { car, drive, help, print } from './service-types'
import { tariff } from './tariffs'

/** Until the operator offers something of a kind, its list is empty. */
const offered = [
  { kind: 'buy', name: '帮我买', tips: '', tariff: tariff(6, 3, 2), types: buy },
  { kind: 'send', name: '帮我送', tips: '快', tariff: tariff(6, 3, 2), types: send },
  { kind: 'fetch', name: '帮我取', tips: '', tariff: tariff(5, 3, 1.5), types: fetch },
  { kind: 'help', name: '帮帮忙', tips: '新', tariff: tariff(12, 3, 2), types: help },
  { kind: 'print', name: '帮打印', tips: '', tariff: tariff(6, 3, 1), types: print },
  { kind: 'drive', name: '代驾', tips: '夜间', tariff: tariff(38, 5, 4), types: drive },
  { kind: 'call_car', name: '打车', tips: '', tariff: tariff(9, 3, 2.5), types: car },
  { kind: 'recycle', name: '旧物回收', tips: '', tariff: tariff(0, 3, 2), types: [] as Seed[] },
]

export const kinds = records('errandKinds', () => structuredClone(offered))

/** The types of errand with what they take from their kind. */
export const types = (operator: Operator) =>
  kinds(operator).flatMap(({ kind, tariff, types }) =>
    types.map(type => ({ kind, tariff, ...type })),
  )

export type ErrandType = ReturnType<typeof types>[number]

/** The type that a request is about. */
export const typeOf = ({ operator, fields }: Call) =>
  types(operator).find(({ id }) => String(id) === fields.type_id) ?? refuse('该跑腿服务已下线')
