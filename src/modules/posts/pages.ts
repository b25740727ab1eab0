import type { ApiReply } from '@/api/service'
import { joinNew, useScreenList, useTabbedList, type ListOptions } from '@/common/loading'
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
  tabs: readonly Tab[],
  ask: (tab: Tab, page: number) => Asked,
  options?: ListOptions<Post>,
) => useTabbedList(tabs, ask, { ...pages, of, ...options })
