import type { RunKind, RunType } from './records'

/** A kind of errand that the customer can order. */
export interface OfferedKind extends RunKind {
  list: RunType[]
  /** The ground of its label. */
  color?: string
}

const colors = ['#F53530', '#3F7EFF', '#0AC3A5', '#F37A1F', '#6739b6', '#a5673f', '#e03997']

const hasTypes = (kind: RunKind): kind is OfferedKind => Boolean(kind.list?.length)

export const offeredKinds = (kinds: RunKind[] | null) =>
  (kinds ?? []).filter(hasTypes).map((kind, i): OfferedKind => ({ ...kind, color: colors[i] }))
