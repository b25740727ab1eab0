import { computed, ref, shallowReactive, shallowRef } from 'vue'
import { getCateWithGoods } from '@/api/api-list'
import { same } from '@/common/values'
import { normaliseCampaign, type Goods, type Shop } from '../goods'
import type { Category } from './categories'

const PAGE = 10
/** A list that begins with fewer goods goes on with the next categories by itself. */
const ENOUGH = 8

export interface Section {
  category: Category
  goods: Goods[]
  /** The page to ask for next, -1 once everything is there. */
  page: number
  isShow: boolean
}

/**
 * The goods of a shop as one long list that begins with any category. What has been fetched once stays, so
 * that coming back to a category asks for nothing.
 */
export function useMenu() {
  const shop = shallowRef<Shop>()
  const sections = shallowRef<Section[]>([])
  const current = ref(0)
  let loading: Section | undefined

  const shown = computed(() => sections.value.filter(({ isShow }) => isShow))
  const count = () => shown.value.reduce((sum, { goods }) => sum + goods.length, 0)

  function take(section: Section, rows: Goods[], size: number) {
    const unreduced = shop.value!.special_goods ?? []
    // The cart takes a special price that has run out off the goods.
    const goods = rows.map(row =>
      shallowReactive({
        ...normaliseCampaign(row),
        special_good: unreduced.some(id => same(id, row.id)),
      }),
    )
    section.goods = [...section.goods, ...goods]
    section.page = rows.length < size ? -1 : section.page + 1
  }

  /** Shows a section with at least its first goods. One request at a time: what comes meanwhile waits. */
  async function open(section: Section) {
    section.isShow = true
    const isNew = !section.goods.length && section.page !== -1
    if (isNew) await fetchPage(section)
    else await fill()
  }

  async function fetchPage(section: Section) {
    if (loading) return
    loading = section
    const asked = sections.value
    try {
      const { data, per, status } = await getCateWithGoods<Goods[]>({
        shop_id: shop.value!.id,
        cate_id: section.category.id,
        page: section.page,
        limit: PAGE,
      })
      take(section, (status === 1 && data) || [], per ?? PAGE)
    } finally {
      loading = undefined
    }
    if (asked === sections.value) await fill()
  }

  /** Goes on until the customer has something to look at, from wherever they have gone meanwhile. */
  async function fill() {
    const waiting = shown.value.find(({ goods, page }) => !goods.length && page !== -1)
    if (waiting) await fetchPage(waiting)
    else if (count() < ENOUGH) await more()
  }

  /** Goes on below the last goods: with the next page, or with the next category. */
  async function more() {
    if (loading) return
    const unfinished = shown.value.find(({ page }) => page !== -1)
    const last = sections.value.indexOf(shown.value.at(-1)!)
    const next = sections.value[last + 1]
    if (unfinished) await fetchPage(unfinished)
    // At the end of a category the customer goes on to the next one without a stop.
    const isOver = !unfinished || unfinished.page === -1
    if (next && isOver) await open(next)
  }

  async function select(index: number) {
    const chosen = sections.value[index] ?? sections.value[0]
    if (!chosen) return
    for (const section of sections.value) section.isShow = section === chosen
    current.value = sections.value.indexOf(chosen)
    await open(chosen)
  }

  return {
    sections,
    shown,
    current,
    more,
    select,
    /** Everything is on the list that there is. */
    ended: computed(() => sections.value.at(-1)?.page === -1),
    begin(categories: Category[], ofShop: Shop, index = 0) {
      shop.value = ofShop
      sections.value = categories.map(category =>
        shallowReactive({ category, goods: [], page: 1, isShow: false }),
      )
      return select(index)
    },
  }
}

export type Menu = ReturnType<typeof useMenu>
