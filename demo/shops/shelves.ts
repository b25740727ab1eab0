import type { Good, ShopRecord } from './catalogue'

/**
 * Automatic categories that gather goods from all of a shop's shelves, keyed by the ids that the
 * app knows.
 */
const collections = {
  hots: { name: '热销', holds: good => good.monthly_sales >= 400 },
  dumps: { name: '折扣', holds: good => good.is_dump === 1 },
  seckills: { name: '秒杀', holds: good => good.market_type === 3 },
  groupons: { name: '拼好饭', holds: good => good.market_type === 2 },
  suggests: { name: '推荐', holds: good => good.label === '招牌' },
} satisfies Record<string, { name: string; holds: (good: Good) => boolean }>

export type Collection = keyof typeof collections

export interface ShelfSeed {
  /** The name of the parent shelf. */
  within?: string
  label?: string
  /** English words that name the picture above it. */
  banner?: string
}

export function shelvesOf(shop: number, names: string[], seeds: Record<string, ShelfSeed> = {}) {
  const idOf = (name: string) => shop * 100 + names.indexOf(name)
  return names.map(name => {
    const { within, label = '', banner } = seeds[name] ?? {}
    return {
      id: idOf(name),
      name,
      label,
      banner: banner ? `/banners/${banner}.png` : '',
      parent_id: within ? idOf(within) : 0,
    }
  })
}

/** A shop's category tree: its collections first, then its shelves with their sub-shelves. */
export function shelves({ cates, collected }: ShopRecord) {
  const inside = (parent: number): object[] =>
    cates
      .filter(({ parent_id }) => parent_id === parent)
      .map(cate => ({ ...cate, child: inside(cate.id) }))
  const gathered = collected.map(id => ({
    id,
    name: collections[id].name,
    parent_id: 0,
    child: [],
  }))
  return [...gathered, ...inside(0)]
}

export function shelf({ goods, collected }: ShopRecord, cate?: string): Good[] {
  const collection = collected.find(id => id === cate)
  return goods.filter(
    collection ? collections[collection].holds : ({ cate_id }) => String(cate_id) === cate,
  )
}
