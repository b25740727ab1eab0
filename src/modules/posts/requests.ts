import type { ApiReply } from '@/api/replies'
import type { Code } from '@/store/types'
import { readPost } from './read-post'
import type { Post } from './records'

type SentPosts = ApiReply<unknown[] | null>

interface Wish {
  page: number
  type_id: Code
  keyword?: string
  limit?: number
}

/** Which of the customer's own posts of a type are wanted. An empty status stands for all. */
interface OwnWish {
  page: number
  type_id: Code
  status: Code
  /** For boards with tasks. */
  task_status?: Code
}

/** The requests whose replies hold posts. */
export interface PostRequests {
  all: (wish: Wish) => Promise<ApiReply<Post[]>>
  search: (keyword: string, page: number) => Promise<ApiReply<Post[]>>
  collectList: (page: number) => Promise<ApiReply<Post[]>>
  myList: (wish: OwnWish) => Promise<ApiReply<Post[]>>
  detail: (long_id: Code) => Promise<ApiReply<Post>>
}

const posts = (reply: SentPosts): ApiReply<Post[]> => ({
  ...reply,
  data: (Array.isArray(reply.data) ? reply.data : []).map(readPost),
})

/** A customer's own lists count whatever their status, as long as there is a list. */
export const anyPosts = (reply: SentPosts) =>
  posts(Array.isArray(reply.data) ? { ...reply, status: 1 } : reply)

const collected = ({ data, ...reply }: SentPosts) =>
  anyPosts({
    ...reply,
    data: Array.isArray(data) ? data.map(row => Object(row).service) : data,
  })

type Ask<Data> = (fields: Record<string, Code | undefined>) => Promise<ApiReply<Data>>

/** Lets the screens have posts that are ready to be shown. */
export const reading = (
  ask: Record<Exclude<keyof PostRequests, 'detail'>, Ask<unknown[] | null>> & {
    detail: Ask<unknown>
  },
): PostRequests => ({
  all: async wish => posts(await ask.all({ ...wish })),
  search: async (keyword, page) => posts(await ask.search({ keyword, page })),
  collectList: async page => collected(await ask.collectList({ page })),
  myList: async wish => anyPosts(await ask.myList({ ...wish })),
  async detail(long_id) {
    const reply = await ask.detail({ long_id })
    return { ...reply, data: readPost(reply.data) }
  },
})
