import { computed, ref, watch } from 'vue'
import { usePagedList } from '@/common/loading'
import { whenQuiet } from '@/common/rate'
import { onBottom, useShown } from '@/common/screen'
import type { Channel } from '@/modules/channel'
import type { Goods } from '@/modules/goods'
import { hideLoading, showLoading } from '@/platform/dialog/dialog'

/** Finds goods of a shop by a word. The old goods stay until the first new ones have come. */
export function useGoodsSearch(
  ask: (k: string, page: number) => ReturnType<Channel['searchGoods']>,
  read: (goods: Goods) => Goods,
) {
  /** The word that was searched for; undefined before a search and after a clear. */
  const word = ref<string>()

  const list = usePagedList(page => ask(word.value!, page), {
    keepRows: true,
    bottom: 'after-first',
    join: (rows, more) => [...rows, ...more.map(read)],
  })
  onBottom(list.atBottom)

  /** The goods of an earlier word must not stay under one whose search has failed. */
  const hasFailed = computed(() => list.page === 1 && list.failed)
  watch(hasFailed, () => (list.rows = []))

  const isSearching = computed(
    () => word.value !== undefined && list.page === 1 && !hasFailed.value,
  )
  const shown = useShown()
  watch(
    () => isSearching.value && shown.value,
    (isOn, _, onCleanup) => {
      if (!isOn) return
      showLoading('搜索中...')
      onCleanup(hideLoading)
    },
  )

  const begin = whenQuiet(200, () => word.value !== undefined && list.more())

  return {
    list,
    /** Whether there is a result, even if it is empty. */
    isDone: computed(() => word.value !== undefined && !isSearching.value),
    search(text: string) {
      word.value = text
      list.reset()
      begin()
    },
    clear() {
      word.value = undefined
      list.reset()
      list.rows = []
    },
  }
}
