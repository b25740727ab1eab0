/*
 * Pages through the shops of one category in the order of the chosen tab. A change of category or
 * tab sets its ref before it restarts the list, because `ask` reads the refs at each request.
 * Sorting by nearness first gets the customer's position.
 */
import { ref } from 'vue'
import { searchShops } from '@/api/api-list'
import { after } from '@/api/service'
import { getLocationMain } from '@/common/device-api'
import { onEmptyPage, useScreenList } from '@/common/loading'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { NEAREST } from './query'

/** The zone's shops of one category, or of all for an empty id, in the order that a tab names. */
export function useCategoryShops(id: Code) {
  const store = useStore()
  const tagId = ref(id)
  const sort = ref(0)
  const isLocating = ref(false)

  const shops = useScreenList(after(locate, ask), { ends: onEmptyPage, bottom: 'after-first' })

  async function locate() {
    // If this rejects, the flag stays set and the next request locates again. Once it succeeds,
    // later pages go out without locating.
    if (isLocating.value) await getLocationMain()
    isLocating.value = false
  }

  function ask(page: number) {
    const { value } = store.shopNavList[sort.value] ?? store.shopNavList[0]
    return searchShops({ tags: tagId.value, page, _sort_by: value })
  }

  return {
    shops,
    tagId,
    sort,
    isLocating,
    changeTag(next: Code) {
      tagId.value = next
      return shops.restart()
    },
    changeSort(index: number) {
      if (index === sort.value) return
      sort.value = index
      isLocating.value = store.shopNavList[index].title === NEAREST
      return shops.restart()
    },
  }
}
