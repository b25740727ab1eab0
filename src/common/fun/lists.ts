/*
 * Looks up, counts, joins and adds up rows held in an array or a keyed record, and merges pages
 * from the server into a list. The helpers for columns, sums and counts pass over empty entries,
 * and codes are matched with `same`, so 7 finds '7'.
 */
import type { ApiReply } from '@/api/service'
import { same } from '../values'

type Rows<T> = readonly T[] | Record<string, T>
type Field<T> = keyof T & string

const filled = <T>(rows: Rows<T>) => Object.values(rows).filter(Boolean)

/**
 * Text without a leading number gives NaN, which makes the whole sum NaN.
 */
const amount = (value: unknown) => parseFloat(String(value))

export const array_column = <T, F extends Field<T>>(rows: Rows<T>, field: F) =>
  filled(rows).map(row => row[field])

export const array_sum = <T>(rows: Rows<T>, field: Field<T>) =>
  array_column(rows, field).reduce((sum, value) => sum + amount(value), 0)

/**
 * Returns text with two decimals, "0.00" when no row matches.
 */
export const array_sumEx = <T>(
  rows: Rows<T>,
  keyField: Field<T>,
  value: unknown,
  sumField: Field<T>,
) =>
  array_sum(
    filled(rows).filter(row => same(row[keyField], value)),
    sumField,
  ).toFixed(2)

export const array_count = <T>(rows: Rows<T>, field: Field<T>, value: unknown) =>
  filled(rows).filter(row => same(row[field], value)).length

export const array_constr = <T>(rows: Rows<T>, field: Field<T>) =>
  array_column(rows, field).join('')

/**
 * Every value is followed by a comma, the last one too: 7 and 8 give "7,8,".
 */
export const array_constrdot = <T>(rows: Rows<T>, field: Field<T>) =>
  array_column(rows, field)
    .map(value => value + ',')
    .join('')

/** The index or key of the first matching row, or -1. */
export function array_indexOf<T>(rows: readonly T[], field: Field<T>, value: unknown): number
export function array_indexOf<T>(
  rows: Record<string, T>,
  field: Field<T>,
  value: unknown,
): string | -1
export function array_indexOf<T>(rows: Rows<T>, field: Field<T>, value: unknown) {
  // Searches the unfiltered rows, because dropping empty entries first would shift the indexes.
  const found = Object.entries(rows).find(([, row]) => row && same(row[field], value))
  if (!found) return -1
  return Array.isArray(rows) ? Number(found[0]) : found[0]
}

/**
 * Adds a page's rows to the list. Returns the new list and the page number, or -1 after the last
 * page.
 */
export function getList_handle<T>(
  list: T[],
  page: number,
  { status, data, per }: Pick<ApiReply<T[]>, 'status' | 'data' | 'per'>,
): [list: T[], page: number] {
  // A refused reply empties the list on later pages too, not just on the first.
  if (status !== 1 || (page === 1 && !data?.length)) return [[], -1]
  const rows = data ?? []
  // A full page never counts as the last, so 20 rows at 10 a page end only with an empty third
  // page.
  const isLast = per !== undefined && rows.length < per
  // The first page replaces the list, so loading anew leaves no old rows.
  return [page > 1 ? [...list, ...rows] : rows, isLast ? -1 : page]
}
