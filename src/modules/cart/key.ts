import type { Code } from '@/store/types'
import type { CartLine, Choice } from './records'

export type Chosen = Choice & { id: Code }

/** The chosen items of a set meal, as one string for each group. */
const picksOf = ({ good_groups }: Chosen) =>
  (good_groups?.FREEDOM ?? []).map(({ group_items }) =>
    group_items
      .filter(item => item.checked_count)
      .map(item => `_${item.good_id}_${item.checked_count}`)
      .join(''),
  )

/** A key that is unique to the goods and their options. */
const identity = (chosen: Chosen) =>
  [
    chosen.id,
    chosen.specs[0]?.id ?? '',
    Object.values(chosen.tastes)
      .map(({ id }) => id)
      .join('.'),
    picksOf(chosen).join('.'),
  ].join('-')

/**
 * The default key of a line. It can collide: goods 5 with spec 1 and plain goods 51 both give "51".
 */
const usualKey = (chosen: Chosen) =>
  [chosen.id, ...[...chosen.specs, ...Object.values(chosen.tastes)].map(({ id }) => id)].join('') +
  picksOf(chosen).join('')

/**
 * The cart key for goods with their options. Pieces at the special price and pieces in another
 * pocket get a line of their own. The unique key is used only when the default one collides.
 */
export function createUuid(lines: Record<string, CartLine>, chosen: Chosen, dump: 0 | 1) {
  const pocket = chosen.pocketIndex === undefined ? '' : `_pocketIndex_${chosen.pocketIndex}`
  const suffix = (dump ? '_dump' : '') + pocket
  const [usual, own] = [usualKey(chosen), identity(chosen)].map(key => key + suffix)
  if (lines[own]) return own
  return lines[usual] && identity(lines[usual]) !== identity(chosen) ? own : usual
}
