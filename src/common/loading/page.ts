import { sentCount } from '@/api/reading'
import type { ApiReply } from '@/api/service'
import type { Code } from '@/store/types'

export interface Page<Row> {
  rows: Row[]
  /** The number of rows in a full page, if the server tells it. */
  size?: number
}

type Holder<Row> = {
  data?: Row[] | null
  list?: { data?: Row[] | null } | null
  per?: number
  per_page?: number
}

/** The type of the rows in a reply's data. */
export type RowOf<Data> = Data extends readonly (infer Row)[]
  ? Row
  : Data extends { data?: (infer Row)[] | null; list?: { data?: (infer Row)[] | null } | null }
    ? Row
    : never

/** The rows of a reply, wherever this endpoint puts them. */
export function readPage<Data>(reply: ApiReply<Data>): Page<RowOf<Data>> {
  type Level = Holder<RowOf<Data>>
  const holder = (Array.isArray(reply.data) ? { data: reply.data } : (reply.data ?? {})) as Level
  const rows = holder.data ?? holder.list?.data ?? []
  const levels = [reply, holder, holder.list ?? {}] as Level[]
  const size = levels.map(level => level.per ?? level.per_page).find(Boolean)
  return { rows, size: Number(size) || undefined }
}

/** Most lists end on a page that is not full, or on an empty one where the server names no size. */
export const onShortPage = ({ rows, size = 1 }: Page<unknown>) => sentCount(rows) < size
export const onEmptyPage = ({ rows }: Page<unknown>) => !rows.length

/**
 * A `join` without repeats. A row that is added to the server's list between two pages pushes the
 * last row of one onto the next, and a ranking can change.
 */
export function joinNew<Row extends { id: Code }>(rows: Row[], more: Row[]) {
  const known = new Map<string, Row>()
  for (const row of [...rows, ...more]) {
    if (!known.has(String(row.id))) known.set(String(row.id), row)
  }
  return [...known.values()]
}

/** All pages of a list go by what was chosen for its first one, whatever has been typed since. */
export function ofFirstPage<T>(read: () => T) {
  let first = read()
  return (page: number) => (page === 1 ? (first = read()) : first)
}
