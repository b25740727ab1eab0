import { computed, reactive, ref } from 'vue'
import { getHotKeywords, searchGoods, searchShops } from '@/api/api-list'
import { need } from '@/common/action'
import { confirm, coordinates, getData } from '@/common/fun'
import { onEmptyPage, usePagedList, useRecord } from '@/common/loading'
import { onBottom, useVisit } from '@/common/screen'
import { busy } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import { forgetWords, rememberWord, searchedWords } from './history'
import { goodsSorts } from './sorts'

declare module '@/store/types' {
  interface Settings {
    /** "shop": a search looks for shops unless the customer chooses goods. */
    search_priority?: string
  }
}

const options = { ends: onEmptyPage, bottom: 'after-first' as const }

/** A search of the whole zone, for goods or for shops. */
export function useSearch() {
  const store = useStore()
  const visit = useVisit()

  const position = () => getData('userLocation') || (store.knownZone.coordinate ?? '')

  const input = ref('')
  const past = ref(searchedWords())
  const hotWords = useRecord(
    () => {
      const [lng, lat = ''] = coordinates(position())
      return getHotKeywords({ shop_id: 0, lng, lat, limit: 10 })
    },
    { read: words => (words ?? []).flatMap(({ value }) => value || []) },
  )
  /** The kind of results, and the index of each kind's sort order. */
  const chosen = reactive({
    kind: store.settings.search_priority === 'shop' ? 'shop' : 'goods',
    goods: 0,
    shop: 0,
  })
  /** The word of the results on show. The field may hold another by now. */
  let word = ''

  const goods = usePagedList(page => {
    const { query } = goodsSorts[chosen.goods]
    return searchGoods({ title: word, page, location: position(), ...query })
  }, options)
  const shops = usePagedList(page => {
    const { value } = store.shopNavList[chosen.shop] ?? store.shopNavList[0]
    return searchShops({ name: word, page, _sort_by: value })
  }, options)

  const list = computed(() => (chosen.kind === 'shop' ? shops : goods))
  /** Whether the first search has been answered or has failed. */
  const hasSearched = computed<boolean>(before =>
    Boolean(before || list.value.reply || list.value.failed),
  )
  // After a failed page only a tap or a new search goes on.
  onBottom(() => list.value.failed || list.value.atBottom())

  async function run(text = input.value) {
    input.value = text
    need(text.trim(), '请输入关键字')
    past.value = rememberWord(text)
    word = text
    goods.reset()
    shops.reset()
    await busy('搜索中...', () => visit(list.value.more()), false)
  }

  const forget = () =>
    confirm('确定要清空历史搜索吗？', answer => {
      if (answer.confirm) past.value = forgetWords()
    })

  /** Searches under another tab. Without a word, the results on show stay, and so does their tab. */
  function choose(tab: Partial<typeof chosen>) {
    if (input.value.trim() || !hasSearched.value) Object.assign(chosen, tab)
    return run()
  }

  return reactive({
    input,
    past,
    hotWords,
    chosen,
    goods,
    shops,
    list,
    hasSearched,
    run,
    choose,
    forget,
  })
}
