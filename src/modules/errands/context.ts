import type { Code } from '@/store/types'
import type { Errand } from './state'
import type { ErrandWidgets } from './widgets'

/** What the parts of the errand's form share. */
export interface Context {
  errand: Readonly<Errand>
  /** The type of errand that the form is for. */
  formId: Code
  /** Changes the errand and prices it again. */
  change: (edit?: (errand: Errand) => unknown) => Promise<void>
  /** Changes what has no effect on the price. */
  set: (edit: (errand: Errand) => unknown) => void
  widgets: () => ErrandWidgets
}
