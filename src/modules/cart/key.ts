import type { Code } from '@/store/types'
import type { CartLine, Choice } from './records'

export type Chosen = Choice & { id: Code }

/** What is picked of a set meal, group by group. */
const picksOf = ({ good_groups }: Chosen) =>
  (good_groups?.FREEDOM ?? []).map(({ group_items }) =>
    group_items
      .filter(item => item.checked_count)
      .map(item => `_${item.good_id}_${item.checked_count}`)
      .join(''),
  )

/** Goods and choices in one text that no others have. */
const identity = (chosen: Chosen) =>
  [
    chosen.id,
    chosen.specs[0]?.id ?? '',
    Object.values(chosen.tastes)
      .map(({ id }) => id)
      .join('.'),
    picksOf(chosen).join('.'),
  ].join('-')

/** The key that the line has as a rule. Other choices may come to the same: 5 with 1, and plain 51. */
const usualKey = (chosen: Chosen) =>
  [chosen.id, ...[...chosen.specs, ...Object.values(chosen.tastes)].map(({ id }) => id)].join('') +
  picksOf(chosen).join('')

/**
 * The key of the line for a choice, at the special price or at the ordinary one: that of the line that
 * is there, or the one that a new line gets.
 */
export function createUuid(lines: Record<string, CartLine>, chosen: Chosen, dump: 0 | 1) {
  const suffix = dump ? '_dump' : ''
  const [usual, own] = [usualKey(chosen), identity(chosen)].map(key => key + suffix)
  if (lines[own]) return own
  return lines[usual] && identity(lines[usual]) !== identity(chosen) ? own : usual
}
