import type { ShopRecord } from './catalogue'

/** The list of deals calls the field `localGroup`, while the menu calls it `local_group`. */
export const localDeals = ({ goods }: ShopRecord) =>
  goods.flatMap(({ local_group, ...good }) =>
    local_group ? { ...good, localGroup: local_group } : [],
  )
