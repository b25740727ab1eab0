import { reactive } from 'vue'
import {
  grouponCateList,
  grouponGoodList,
  grouponNearOpenList,
  grouponRecommendShops,
} from '@/api/api-list'
import type { ApiReply } from '@/api/service'
import { ofFirstPage, onShortPage, unlessEnded, useRecord, useScreenList } from '@/common/loading'
import { enter, onPullDown } from '@/common/screen'
import {
  changes,
  freshWish,
  goodsQuery,
  type GrouponGoods,
  type NearbyGroup,
  type Wish,
} from '@/modules/group-meals'

type Row = GrouponGoods | NearbyGroup

/** The lists of the group meals' channel, and what its controls do. */
export function useChannel() {
  const wish = reactive({ ...freshWish })
  /** All are asked at once: where nothing comes through, one dialog is enough. */
  const parallel = { repeats: true }
  const cates = useRecord(() => grouponCateList({}, parallel))
  const shops = useRecord(() => grouponRecommendShops({}, parallel))

  function loadRest() {
    cates.load().catch(unlessEnded)
    shops.load().catch(unlessEnded)
  }

  // This stands before the list, which starts anew at the same pull and then finds its category gone.
  onPullDown(() => {
    Object.assign(wish, changes.refresh())
    loadRest()
  })

  const sought = ofFirstPage(() => ({ ...wish }))
  function ask(page: number): Promise<ApiReply<Row[] | null>> {
    const chosen = sought(page)
    return chosen.current
      ? grouponNearOpenList({}, parallel)
      : grouponGoodList(goodsQuery(chosen, page), parallel)
  }

  const list = useScreenList(ask, {
    // The groups nearby come in one reply.
    ends: page => Boolean(wish.current) || onShortPage(page),
    bottom: 'after-first',
  })

  const hasBegun = enter(() => {
    loadRest()
    return list.restart()
  })

  return {
    wish,
    hasBegun,
    cates,
    shops,
    list,
    reload(change: Partial<Wish>) {
      Object.assign(wish, change)
      return list.restart()
    },
  }
}
