import { computed, ref, shallowReactive, shallowRef } from 'vue'
import type { ReplyOf } from '@/api/replies'
import type { Fields } from '@/api/signJiami'
import { unlessEnded } from '@/common/loading'
import { same } from '@/common/values'
import { withoutIdleDeal, type Goods, type Shop } from '../goods'
import type { Category } from './categories'

declare module '@/api/replies' {
  interface Replies {
    '/home/getCateWithGoods': Goods[] | null
    '/home/getShopRequiredGoods': { goods?: Goods[] | null }[] | null
  }
}

const PAGE = 10
/** While the list has fewer goods than this, it loads the next categories by itself. */
const ENOUGH = 8

export interface Section {
  category: Category
  goods: Goods[]
  /** The next page to ask for; -1 once the category is fully loaded. */
  page: number
  isShow: boolean
}

/** Goods as the lists of their shop show them. */
export const listedIn = (shop: Shop | undefined, goods: Goods): Goods => ({
  ...withoutIdleDeal(goods),
  special_good: shop?.special_goods?.some(id => same(id, goods.id)) ?? false,
})

const isWhole = ({ page }: Section) => page === -1

/**
 * A shop's goods as one long list that can start at any category. Loaded pages are kept, so
 * returning to a category needs no request.
 */
export function useMenu(
  askCategory: (fields: Fields) => Promise<ReplyOf<'/home/getCateWithGoods'>>,
) {
  const sections = shallowRef<Section[]>([])
  const current = ref(0)
  /** The last page didn't come. */
  const failed = ref(false)
  let shop: Shop
  /** A slow page holds up no other category than its own. */
  const loading = new Set<Section>()

  const shown = computed(() => sections.value.filter(({ isShow }) => isShow))
  const count = () => shown.value.reduce((sum, { goods }) => sum + goods.length, 0)

  /** The section that loads next: the last one shown, or the following one if that is complete. */
  const below = computed((): Section | undefined => {
    const last = shown.value.at(-1)
    return last && isWhole(last) ? sections.value[sections.value.indexOf(last) + 1] : last
  })

  /** Resolves with false if the page didn't come. */
  async function fetchPage(section: Section) {
    const reply = await askCategory({
      shop_id: shop.id,
      cate_id: section.category.id,
      page: section.page,
      limit: PAGE,
    }).catch(unlessEnded)
    if (reply?.status !== 1) return false
    const rows = reply.data ?? []
    // The goods are reactive because the cart clears their special price when it runs out.
    const goods = rows.map(row => shallowReactive(listedIn(shop, row)))
    section.goods = [...section.goods, ...goods]
    section.page = rows.length < (Number(reply.per) || PAGE) ? -1 : section.page + 1
    return true
  }

  /** Shows more goods, unless the list has ended or they are already on their way. */
  async function more(): Promise<void> {
    const section = below.value
    if (!section) return
    const had = section.isShow ? section.goods.length : 0
    const needsPage = section.isShow || section.page === 1
    section.isShow = true
    failed.value = false

    if (needsPage) {
      if (loading.has(section)) return
      loading.add(section)
      const hasCome = await fetchPage(section).finally(() => loading.delete(section))
      // Another category may have been chosen meanwhile, which loads by itself.
      if (!shown.value.includes(section)) return
      failed.value = !hasCome
    }
    const wasInVain = section.goods.length === had
    if (!failed.value && (wasInVain || count() < ENOUGH)) await more()
  }

  async function select(index: number) {
    const chosen = sections.value[index] ?? sections.value[0]
    if (!chosen) return
    for (const section of sections.value) section.isShow = section === chosen
    current.value = sections.value.indexOf(chosen)
    failed.value = false
    if (count() < ENOUGH) await more()
  }

  /** Whether the next goods would be those of this category. */
  const growsIn = (index: number) => !!below.value && below.value === sections.value[index]

  return {
    sections,
    shown,
    current,
    failed,
    more,
    select,
    growsIn,
    /** Whether the list has reached the shop's last goods. */
    ended: computed(() => !below.value),
    begin(categories: Category[], ofShop: Shop, index = 0) {
      shop = ofShop
      sections.value = categories.map(category =>
        shallowReactive({ category, goods: [], page: 1, isShow: false }),
      )
      return select(index)
    },
  }
}

export type Menu = ReturnType<typeof useMenu>
