import type { MaybeRefOrGetter } from 'vue'
import type { ApiReply } from '@/api/service'
import {
  joinNew,
  useRecord,
  useScreenList,
  useTabbedList,
  type ListOptions,
} from '@/common/loading'
import { onPullDown } from '@/common/screen'
import type { Board } from './board'
import type { Post } from './records'

type Asked = Promise<ApiReply<Post[]> | undefined>

const pages: ListOptions<Post> = {
  learns: true,
  size: 10,
  /** A row that can't be read counts towards its page, but isn't shown. */
  join: (posts, more) =>
    joinNew(
      posts,
      more.filter(({ id }) => id),
    ),
}

/** The screen's list of posts. */
export const usePosts = (
  { name: of }: Board,
  ask: (page: number) => Asked,
  options?: ListOptions<Post>,
) => useScreenList(ask, { ...pages, of, ...options })

/** The same under a row of tabs. */
export const useTabbedPosts = <Tab>(
  { name: of }: Board,
  tabs: MaybeRefOrGetter<readonly Tab[]>,
  ask: (tab: Tab, page: number) => Asked,
  options?: ListOptions<Post>,
) => useTabbedList(tabs, ask, { ...pages, of, ...options })

/** The types of posts that a board has. */
export function useTypes(board: Board) {
  const types = useRecord(() => board.getTypeList(), { read: all => all ?? [] })
  types.load()
  onPullDown(() => types.state === 'failed' && types.retry())
  return types
}
