/*
 * Describes two boards as records with the same member names, so a screen can be given either one
 * and call the same methods on it. A raw reply holds rows of unknown shape, and the wrappers here
 * put those rows through readPost before a screen gets them. Each record hands its own four list
 * requests to the shared reading helper and spreads the result in among its texts, its direct API
 * actions and its routes. Apart from data, a reply's fields pass through as they came, except that
 * the customer's own lists may have their status replaced.
 */
import * as api from '@/api/api-list'
import type { ApiReply } from '@/api/service'
import { route } from '@/common/route'
import type { Code } from '@/store/types'
import { readPost } from './read-post'
import type { Post } from './records'
import './replies'
import { statusObj } from './status'

type SentPosts = ApiReply<unknown[] | null>

/**
 * Data that isn't a list, such as null, becomes an empty list, so callers can loop over it without
 * a check. The status is kept, and it is what tells a failed request from a board without posts.
 */
const posts = (reply: SentPosts): ApiReply<Post[]> => ({
  ...reply,
  data: (Array.isArray(reply.data) ? reply.data : []).map(readPost),
})

/** A customer's own lists count whatever their status, as long as there is a list. */
const anyPosts = (reply: SentPosts) =>
  posts(Array.isArray(reply.data) ? { ...reply, status: 1 } : reply)

/**
 * Here the post sits under each row's service field. Object(row) turns a null row into an empty
 * object, so reading service gives undefined instead of throwing: [{ service: a }, null] becomes
 * [a, undefined], and both go on to readPost. Data that isn't a list is passed on untouched, so
 * that anyPosts still sees there is no list and leaves the status alone.
 */
const collected = ({ data, ...reply }: SentPosts) =>
  anyPosts({
    ...reply,
    data: Array.isArray(data) ? data.map(row => Object(row).service) : data,
  })

/**
 * Even null data gives a post, an empty one, so a caller has to look at the status or the post's
 * id and not at whether data is there.
 */
const one = ({ data, ...reply }: ApiReply<unknown>): ApiReply<Post> => ({
  ...reply,
  data: readPost(data),
})

/** The type "最新发布", which stands for the posts of every type. */
export const NEWEST = 0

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
  /**
   * May also be several codes joined by commas, such as '30,40,50,60,70' from the last tab of
   * ownTabs.
   */
  status: Code
  /** For the campus board. */
  task_status?: Code
}

type Ask = (fields: Record<string, Code | undefined>) => Promise<SentPosts>

/** The requests whose replies hold posts. */
const reading = (all: Ask, search: Ask, collectList: Ask, myList: Ask) => ({
  // The spread is needed for the types: an interface has no implicit index signature, so wish
  // itself wouldn't be accepted as the Record that Ask takes, while a fresh copy is.
  all: async (wish: Wish) => posts(await all({ ...wish })),
  // Goes through posts and not anyPosts, so a search keeps the status that the server gave it.
  search: async (keyword: string, page: number) => posts(await search({ keyword, page })),
  collectList: async (page: number) => collected(await collectList({ page })),
  myList: async (wish: OwnWish) => anyPosts(await myList({ ...wish })),
})

/** For towns: what neighbours offer and look for. */
export const convenience = {
  name: 'convenience',
  statuses: statusObj.convenience,
  payment: 'social-info',
  upload: 'social.info.add',
  shareTitle: '便民详情',
  share: 'social-service-detail',
  publishing: { question: '是否发布该信息？', done: '发布成功' },

  /** Sent along by the board's tab. */
  tabFields: {},
  getTypeList: api.socialInfoGetTypeList,
  getType: api.socialInfoGetType,
  add: api.socialInfoAdd,
  hotKeys: api.socialInfoHotKeys,
  ...reading(
    api.socialInfoAll,
    api.socialInfoSearch,
    api.socialInfoCollectList,
    api.socialInfoMyList,
  ),
  detail: async (long_id: Code) => one(await api.socialInfoDetail({ long_id })),
  collect: api.socialInfoCollect,
  // Takes the whole post, though long_id is enough here, because the campus board needs more of it
  // to choose its request.
  cancel: ({ long_id }: Post) => api.socialInfoCancel({ long_id }),
  setDown: (long_id: Code) => api.socialInfoSetDown({ long_id, kind: '' }),
  remove: api.socialInfoRemove,
  zan: api.socialInfoZan,
  comment: api.socialInfoComment,
  commentDelete: api.socialInfoCommentDelete,

  routes: {
    home: () => route('/pages/tabbar/social-index', {}),
    detail: (long_id: Code) =>
      route('/pagesSocialInfo/service-order-detail/service-order-detail', { long_id }),
    /** With an earlier post, the form starts from it. */
    form: (id: Code, long_id?: Code) =>
      route('/pagesSocialInfo/submit-forms/submit-forms', { id, long_id }),
    ofType: (id: Code, title: string) => route('/pagesSocialInfo/all-list/all-list', { id, title }),
    search: (placeholder?: string) =>
      route('/pagesSocialInfo/service-search/service-search', { placeholder }),
    collections: () => route('/pagesSocialInfo/collect-list/collect-list', {}),
    published: () => route('/pagesSocialInfo/order-center/order-center', {}),
    /** The customer's own posts of a type. */
    mine: (id: Code, _is_task?: Code) =>
      route('/pagesSocialInfo/service-order-list/service-order-list', { id }),
  },
} as const

/** For students, who also publish paid tasks. */
export const campus = {
  name: 'campus',
  statuses: statusObj.campus,
  payment: 'campus-info',
  upload: 'campus.info.add',
  shareTitle: '校园帮详情',
  share: 'campus-service-detail',
  publishing: { question: '是否提交该信息？', done: '提交成功' },

  tabFields: { limit: 10 },
  getTypeList: api.campusInfoGetTypeList,
  getType: api.campusInfoGetType,
  add: api.campusInfoAdd,
  hotKeys: api.campusInfoHotKeys,
  ...reading(
    api.campusInfoAll,
    api.campusInfoSearch,
    api.campusInfoCollectList,
    api.campusInfoMyList,
  ),
  detail: async (long_id: Code) => one(await api.campusInfoDetail({ long_id })),
  collect: api.campusInfoCollect,
  // A task is cancelled by its id, sent as _id, and another post by its long_id. So { is_task:
  // true, id: 3 } asks for campusInfoTaskCancel({ _id: 3 }), and long_id plays no part.
  cancel: ({ is_task, id, long_id }: Post) =>
    is_task ? api.campusInfoTaskCancel({ _id: id }) : api.campusInfoCancel({ long_id }),
  setDown: (long_id: Code) => api.campusInfoSetDown({ long_id }),
  remove: api.campusInfoRemove,
  zan: api.campusInfoZan,
  comment: api.campusInfoComment,
  commentDelete: api.campusInfoCommentDelete,

  routes: {
    home: () => route('/pages/tabbar/campus-index', {}),
    detail: (long_id: Code) => route('/pagesCampusInfo/service-order-detail', { long_id }),
    form: (id: Code, long_id?: Code) => route('/pagesCampusInfo/submit-forms', { id, long_id }),
    ofType: (id: Code, title: string) => route('/pagesCampusInfo/all-list', { id, title }),
    search: (placeholder?: string) => route('/pagesCampusInfo/service-search', { placeholder }),
    collections: () => route('/pagesCampusInfo/collect-list', {}),
    published: () => route('/pagesCampusInfo/order-center', {}),
    mine: (id: Code, is_task?: Code) =>
      route('/pagesCampusInfo/service-order-list', { id, is_task }),
  },
} as const

/**
 * The records are const, so their names stay literal types and a check such as board.name ===
 * 'campus' narrows the union, as ownTabs does. A member must exist in both records before it can
 * be used on a Board without narrowing.
 */
export type Board = typeof convenience | typeof campus

/** The campus board's own lists. */
export const myTakeList = async (page: number, task_status: Code) =>
  anyPosts(await api.campusInfoMyTakeList({ page, task_status }))
