import type { Good } from './catalogue'

/** The list of deals calls the field `localGroup`, while the menu calls it `local_group`. */
export const localDeals = (goods: Good[]) =>
  goods.flatMap(({ local_group, ...good }) =>
    local_group ? { ...good, localGroup: local_group } : [],
  )
