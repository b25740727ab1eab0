import { computed, ref, shallowReactive, shallowRef } from 'vue'
import type { ReplyOf } from '@/api/replies'
import type { Fields } from '@/api/signJiami'
import { asNow, unasked } from '@/api/service'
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
  /** The server has refused the next page, which can be tried again while the list goes on below. */
  isRefused: boolean
}

/** Goods as the lists of their shop show them. */
export const listedIn = (shop: Shop | undefined, goods: Goods): Goods => ({
  ...withoutIdleDeal(goods),
  special_good: shop?.special_goods?.some(id => same(id, goods.id)) ?? false,
})

const hasEnded = ({ page, isRefused }: Section) => page === -1 || isRefused

/**
 * A shop's goods as one long list that can start at any category. Loaded pages are kept, so
 * returning to a category needs no request.
 */
export function useMenu(
  askCategory: (fields: Fields) => Promise<ReplyOf<'/home/getCateWithGoods'>>,
) {
  const sections = shallowRef<Section[]>([])
  const current = ref(0)
  /** The last page got no reply. */
  const failed = ref(false)
  let shop: Shop
  /** A slow page holds up no other category than its own. */
  const loading = shallowReactive(new Set<Section>())

  const shown = computed(() => sections.value.filter(({ isShow }) => isShow))
  const count = () => shown.value.reduce((sum, { goods }) => sum + goods.length, 0)

  /** The section that loads next: one that is shown, or the following one if those have ended. */
  const below = computed((): Section | undefined => {
    const next = sections.value.findLastIndex(({ isShow }) => isShow) + 1
    return shown.value.find(section => !hasEnded(section)) ?? sections.value[next]
  })

  /** Resolves with false if there was no reply. */
  async function fetchPage(section: Section) {
    const reply = await askCategory({
      shop_id: shop.id,
      cate_id: section.category.id,
      page: section.page,
      limit: PAGE,
    }).catch(unlessEnded)
    if (!reply) return false
    section.isRefused = reply.status !== 1
    if (section.isRefused) return true
    const rows = reply.data ?? []
    // The goods are reactive because the cart clears their special price when it runs out.
    const goods = rows.map(row => shallowReactive(listedIn(shop, row)))
    section.goods = [...section.goods, ...goods]
    section.page = rows.length < (Number(reply.per) || PAGE) ? -1 : section.page + 1
    return true
  }

  /** Shows more goods, unless the list has ended or they are already on their way. */
  async function more(section = below.value): Promise<void> {
    if (!section) return
    const send = asNow()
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
    // One refusal is told, however many categories share it.
    const goOn = section.isRefused ? unasked : send
    if (!failed.value && (wasInVain || count() < ENOUGH)) await goOn(() => more())
  }

  async function select(index: number) {
    const chosen = sections.value[index] ?? sections.value[0]
    if (!chosen) return
    for (const section of sections.value) section.isShow = section === chosen
    current.value = sections.value.indexOf(chosen)
    chosen.isRefused = false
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
    loading,
    more,
    select,
    growsIn,
    /** Whether the list has reached the shop's last goods. */
    ended: computed(() => !below.value),
    begin(categories: Category[], ofShop: Shop, index = 0) {
      shop = ofShop
      sections.value = categories.map(category =>
        shallowReactive({ category, goods: [], page: 1, isShow: false, isRefused: false }),
      )
      return select(index)
    },
  }
}

export type Menu = ReturnType<typeof useMenu>
