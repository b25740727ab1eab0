import type { Code } from '@/store/types'
import type { Errand, ErrandDraft } from './state'

/** What the parts of the errand's form share. */
export interface Context {
  errand: Errand
  /** The type of errand that the form is for. */
  formId: Code
  /** Changes the errand and prices it again. Resolves early if another change follows. */
  change: (edit?: (errand: ErrandDraft) => unknown) => Promise<void>
  /** Changes what has no effect on the price. */
  set: (edit: (errand: ErrandDraft) => unknown) => void
  /** Keeps the errand from being sent while something that may end in a change is under way. */
  hold: (work: () => Promise<unknown>) => Promise<unknown>
}
