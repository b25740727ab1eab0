import { computed, ref } from 'vue'
import { searchShops } from '@/api/api-list'
import { after } from '@/api/service'
import { getLocationMain } from '@/common/device-api'
import { getData } from '@/common/fun'
import { joinNew, onEmptyPage, usePagedList } from '@/common/loading'
import { lastIn } from '@/common/rate'
import { onBottom, useDelay, useSlices } from '@/common/screen'
import { busy } from '@/platform/dialog/dialog'
import type { Code } from '@/store/types'
import { NEAREST, sortQuery } from './query'
import type { ListedShop } from './shop'

/** A first page with fewer shops than this doesn't fill a screen. */
const FEW = 5

interface SortBar {
  getCurrentTitle: () => string
  getCurrentValue: () => string
}

interface Options {
  /** Requests that come together within this many milliseconds become one. */
  wait?: number
  /** Whether a loading indicator tells that a new sort order or tag is on its way. */
  indicated?: boolean
  join?: (shops: ListedShop[], more: ListedShop[]) => ListedShop[]
}

export type NearbyShops = ReturnType<typeof useNearbyShops>

/** The shops around the customer, page by page, in the order of a sort bar and narrowed by a tag. */
export function useNearbyShops(
  sortBar: () => SortBar,
  { wait = 150, indicated = true, join = joinNew }: Options = {},
) {
  const delay = useDelay()
  const tagId = ref<Code>('')
  const isLocation = ref(false)
  /** True while a request is scheduled but not sent yet. */
  const isDue = ref(false)
  /** The customer's place holds for all tags: whoever refuses to tell it isn't asked at each. */
  let isPlaced = false
  let callOffSecond = () => {}

  const ask = after(prepare, (page: number) => {
    const order = sortQuery(sortBar().getCurrentValue())
    return searchShops({ page, tags: tagId.value, ...order })
  })
  const shops = usePagedList(ask, {
    ends: onEmptyPage,
    join,
    keepRows: true,
    bottom: 'after-first',
  })
  const drawn = useSlices(() => shops.rows)
  const isDrawn = () => drawn.value.length === shops.rows.length
  // The end of a half-drawn page is not the end that the customer looks for.
  onBottom(() => isDrawn() && shops.atBottom())

  async function prepare(page: number) {
    // Scrolling to the bottom may ask for the second page before its timer does.
    callOffSecond()
    isDue.value = false
    if (page === 1 && !isPlaced && sortBar().getCurrentTitle() === NEAREST) await locate()
  }

  async function locate() {
    isLocation.value = true
    try {
      await getLocationMain()
      isPlaced = true
    } finally {
      isLocation.value = false
    }
  }

  async function more() {
    try {
      await shops.more()
    } finally {
      // If the first page failed, the shops of the previous sort order or tag must not stay on
      // show.
      if (shops.page === 1 && !shops.loading && !isDue.value) shops.rows = []
    }
    if (shops.page !== 2 || shops.loading || shops.failed || shops.rows.length >= FEW) return
    isDue.value = true
    callOffSecond()
    callOffSecond = delay(1000, shops.more)
  }

  /** Debounced, because a reload, a new sort order and a new tag often come together. */
  const getNearShops = lastIn(wait, (isSeen: boolean) =>
    isSeen && indicated ? busy('加载中...', more, false) : more(),
  )

  function search({ isSeen = false, keepRows = true } = {}) {
    callOffSecond()
    shops.reset()
    if (!keepRows) shops.rows = []
    isDue.value = true
    getNearShops(isSeen)
  }

  function restart(options?: Parameters<typeof search>[0]) {
    isPlaced = false
    search(options)
  }

  return {
    list: computed(() => ({
      ...shops,
      rows: drawn.value,
      loading: shops.loading || isDue.value || !isDrawn(),
      more,
    })),
    tagId,
    isLocation,
    restart,
    changeShopFilter: (title: string) =>
      restart({ isSeen: true, keepRows: title !== NEAREST || Boolean(getData('userLocation')) }),
    changeTag(id: Code) {
      tagId.value = id
      search({ isSeen: true })
    },
  }
}
