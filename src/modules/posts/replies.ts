import type { Incomplete } from '@/api/replies'
import type { Code } from '@/store/types'
import type { PostType, QuickComment, SentPost } from './records'

/** Both boards answer alike. A post is read by `readPost` before it is shown. */
export interface BoardReplies {
  getTypeList: Omit<PostType, 'forms'>[] | null
  getType: PostType
  all: unknown[] | null
  search: unknown[] | null
  myList: unknown[] | null
  /** Each row holds its post in `service`. */
  collectList: unknown[] | null
  hotKeys: { hot_keys?: string[] | null } | null
  detail: SentPost | null
  add: { id: Code; total_fee?: Code } | null
  /** A sentence for the customer. "收藏成功" means that the post is now collected. */
  collect: string
  zan: Changed
  comment: Incomplete<Changed> | null
  commentDelete: Changed
}

/** The post after a like or a comment. Only the convenience board also counts the likes beside it. */
interface Changed {
  info: SentPost
  zan_counts?: Code
}

type Under<Folder extends string> = {
  [Name in keyof BoardReplies as `/${Folder}/${Name}`]: BoardReplies[Name]
}

/** What the campus tab shows, and what its posts are bound to. */
export interface CampusIndexInfo {
  setting?: CampusSetting | null
  /** The stickers for quick comments. */
  face_list?: string[] | null
  /** Who may not publish. */
  black_list?: { uid: Code }[] | null
  banner_images?: Banner[] | null
  banner_images_new?: Banner[] | null
}

export interface CampusSetting {
  name?: string
  icon?: string
  description?: string
  placeholder?: string
  notice?: string
  top_banner?: string
  zone_type_rows?: Code
  zone_type_cols?: Code
  open_require_avatar?: Code
  open_require_gender?: Code
  open_require_nickname?: Code
  open_task_auth?: Code
  withdraw_tips?: string
}

export interface Banner {
  image: string
  link?: string
}

export interface SocialIndexInfo {
  notice?: string
  placeholder?: string
  top_banner?: string
  banner_images?: Banner[] | null
  banner_images_new?: Banner[] | null
}

declare module '@/api/replies' {
  interface Replies extends Under<'social_info'>, Under<'campusInfo'> {
    '/social_info/index': SocialIndexInfo | null
    '/campusInfo/index': CampusIndexInfo | null
    '/campusInfo/myTakeList': unknown[] | null
    '/campusInfo/faceComment': Incomplete<Changed> | null
    '/campusInfo/getFaceComments': { data?: QuickComment[] | null }
  }
}
