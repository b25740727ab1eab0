import type { Code } from '@/store/types'

export interface Category {
  /** Of the server's own collections a word, such as "hots". */
  id: Code
  name: string
  /** A word beside the name. */
  label?: string
  banner?: string
  /** Above 0 for one inside another. */
  parent_id?: Code
}

export interface CategoryNode extends Category {
  child?: CategoryNode[]
}

declare module '@/api/replies' {
  interface Replies {
    '/home/getShopCateList': CategoryNode[] | null
  }
}

/** The categories in one row, each followed by those inside it. */
export const flatten = (tree: CategoryNode[]): Category[] =>
  tree.flatMap(({ child, ...category }) => [category, ...flatten(child ?? [])])

const icons = {
  news: 'news',
  bargain: 'bargain',
  groupons: 'groupon',
  dumps: 'dumps',
  hots: 'hots',
  seckills: 'seckill',
  suggests: 'suggests',
  gather_discounts: 'gather',
}

/** The picture of one of the server's own collections. */
export function categoryIcon({ id }: Category) {
  const icon = icons[id as keyof typeof icons]
  return icon ? `/fixed/buyer/shop/${icon}.png` : ''
}
