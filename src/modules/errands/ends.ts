import { isDriving, type RunFormItem, type RunType } from './records'

/** The two addresses of an errand. "receive" is the customer's own, as a rule. */
export type End = 'rider' | 'receive'

/** Where the errand begins. What a customer sends begins at their own address. */
export const startsAt = (kind?: string): End => (kind === 'send' ? 'receive' : 'rider')

export interface EndItem extends RunFormItem {
  form_name: End
}

export const bothEnds = ['rider', 'receive'] as const

/** The address fields of a form in its order. Variants such as "rider_simple" count as their end. */
export const endItems = ({ forms }: Pick<RunType, 'forms'>): EndItem[] =>
  (forms ?? []).flatMap(item => {
    const end = bothEnds.find(name => item.form_name.includes(name))
    return end ? { ...item, form_name: end } : []
  })

/** The address that the customer's own place fills in, if there is one. */
export function ownEnd({ kind, forms }: Pick<RunType, 'kind' | 'forms'>) {
  const items = endItems({ forms })
  if (items.length === 1) return items[0].form_name
  const end = isDriving(kind) ? 'rider' : 'receive'
  return items.length === 2 && items.some(item => item.form_name === end) ? end : undefined
}
