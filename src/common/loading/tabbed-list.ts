import { ref, toValue, watch, type MaybeRefOrGetter } from 'vue'
import type { ApiReply } from '@/api/service'
import type { RowOf } from './page'
import type { ListOptions } from './paged-list'
import { useScreenList } from './screen-list'

/** A screen's list under a row of tabs. `tab` is the chosen one's index; changing it restarts the list. */
export function useTabbedList<Tab, Reply extends ApiReply>(
  tabs: MaybeRefOrGetter<readonly Tab[]>,
  ask: (tab: Tab, page: number) => Promise<Reply | undefined>,
  options?: ListOptions<RowOf<Reply['data']>>,
) {
  const tab = ref(0)
  const list = useScreenList(page => ask(toValue(tabs)[tab.value], page), options)
  watch(tab, list.restart)
  return { tab, list }
}
