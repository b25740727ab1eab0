import { unasked, type ApiReply, type PostOptions } from '@/api/service'
import { wasOpened } from '@/common/changes'
import {
  joinNew,
  useScreenList,
  useTabbedList,
  type ListOptions,
  type PagedList,
} from '@/common/loading'
import type { Post } from './records'

type Asked = Promise<ApiReply<Post[]> | undefined>

/** A row that can't be read counts towards its page, but isn't shown. */
const pages: ListOptions<Post> = {
  size: 10,
  join: (posts, more) =>
    joinNew(
      posts,
      more.filter(({ id }) => id),
    ),
}

/** The screen's list of posts. */
export const usePosts = (
  ask: (page: number, how?: PostOptions) => Asked,
  options?: ListOptions<Post>,
) => useScreenList(ask, { ...pages, ...options })

/** The same under a row of tabs. */
export const useTabbedPosts = <Tab>(
  tabs: readonly Tab[],
  ask: (tab: Tab, page: number, how?: PostOptions) => Asked,
  options?: ListOptions<Post>,
) => useTabbedList(tabs, ask, { ...pages, ...options })

/** For the way back to a list: asks what has become of unpaid posts, and of those that were opened. */
export const renewOpened = (list: PagedList<ApiReply, Post>) =>
  list.renewRows(
    ({ status, long_id }) => status === 0 || wasOpened({ kind: 'post', id: long_id }),
    unasked,
  )
