import type { Code } from '@/store/types'

export interface Category {
  /** The server's built-in collections have a word as their id, such as "hots". */
  id: Code
  name: string
  /** A badge beside the name. */
  label?: string
  banner?: string
  /** Above 0 for a subcategory. */
  parent_id?: Code
}

export interface CategoryNode extends Category {
  child?: CategoryNode[] | null
}

declare module '@/api/replies' {
  interface Replies {
    '/home/getShopCateList': CategoryNode[] | null
  }
}

/** Lists each category followed by its subcategories. */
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

/** Only the server's built-in collections have an icon. */
export function categoryIcon({ id }: Category) {
  const icon = icons[id as keyof typeof icons]
  return icon ? `/fixed/buyer/shop/${icon}.png` : ''
}
