import type { ApiReply } from '@/api/replies'
import type { PostOptions } from '@/api/service'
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
  all: (wish: Wish, options?: PostOptions) => Promise<ApiReply<Post[]>>
  search: (keyword: string, page: number, options?: PostOptions) => Promise<ApiReply<Post[]>>
  collectList: (page: number, options?: PostOptions) => Promise<ApiReply<Post[]>>
  myList: (wish: OwnWish, options?: PostOptions) => Promise<ApiReply<Post[]>>
  detail: (long_id: Code, options?: PostOptions) => Promise<ApiReply<Post>>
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

type Ask<Data> = (
  fields: Record<string, Code | undefined>,
  options?: PostOptions,
) => Promise<ApiReply<Data>>

/** Lets the screens have posts that are ready to be shown. */
export const reading = (
  ask: Record<Exclude<keyof PostRequests, 'detail'>, Ask<unknown[] | null>> & {
    detail: Ask<unknown>
  },
): PostRequests => ({
  all: async (wish, options) => posts(await ask.all({ ...wish }, options)),
  search: async (keyword, page, options) => posts(await ask.search({ keyword, page }, options)),
  collectList: async (page, options) => collected(await ask.collectList({ page }, options)),
  myList: async (wish, options) => anyPosts(await ask.myList({ ...wish }, options)),
  async detail(long_id, options) {
    const reply = await ask.detail({ long_id }, options)
    return { ...reply, data: readPost(reply.data) }
  },
})
