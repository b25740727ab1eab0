import type { Code } from '@/store/types'

export interface Member {
  uid?: Code
  nick_name?: string
  avatar_url?: string
  /** Gender 1 is male, 2 female. */
  profile?: { gender?: Code } | null
}

export interface PostComment {
  id: Code
  entity_id: Code
  content: string
  updated_at: string
  user?: Member | null
}

interface PostLike {
  user_id: Code
  user?: Member | null
}

/** A sticker sent as a comment. `content` is the picture's address. */
export interface QuickComment {
  content: string
  user_name?: string
  user?: Member | null
  created_at?: string
}

interface RefundRequest {
  remarks?: string
  created_at?: string
}

/** One filled item of the form that a post was written with, as the server keeps it. */
export interface SentContent {
  form_id: Code
  key: string
  value: unknown
  form?: { label_name?: string } | null
  assembly?: { form_name?: string; type?: string } | null
}

interface PostFields {
  /** The id for actions. Routes and links use `long_id`. */
  id: Code
  long_id: Code
  user_id: Code
  type_id: Code
  /** The name typed by the publisher of an anonymous post. */
  user_name?: string
  created_at?: string
  verify_remark?: string
  total_fee?: Code
  refund_id?: Code
  reward_money?: Code
  /** Unix seconds. */
  take_at?: Code
  link_name?: string
  link_phone?: string
  visit_counts?: Code
  zan_counts?: Code
  comment_count?: Code
  face_comment_count?: Code
  /** Set if the viewer has collected the post. */
  collect?: unknown
}

interface PostLists {
  zans: PostLike[]
  comments: PostComment[]
  faceComments: QuickComment[]
  refunds: RefundRequest[]
}

export interface SentPost extends PostFields, Partial<Record<keyof PostLists, unknown>> {
  status?: Code
  task_status?: Code
  refund_status?: Code
  is_anonymous?: Code
  is_top?: Code
  is_task?: Code
  type?: { name?: string } | null
  member?: Member | null
  company?: Company | unknown[] | null
  tags?: unknown
  contents?: unknown
}

export interface Company {
  id?: Code
  user_id?: Code
}

export interface Contact {
  value: string
  /** The phone number is also the messenger account. */
  phone_is_wx_num: boolean
}

/** One filled item, ready to be shown. Only one of text, pictures and contact is filled. */
export interface PostContent {
  form_id: Code
  /** "title", "contents", "image" and the like. */
  key: string
  label: string
  /** The form item's kind, such as "fee_input". */
  type: string
  isTitle: boolean
  text: string
  pictures: string[]
  contact?: Contact
}

/** A post as the screens use it: codes are numbers, and no list or record is missing. */
export interface Post extends PostFields, PostLists {
  status: number
  task_status: number
  /** 0: no refund. */
  refund_status: number
  is_anonymous: boolean
  is_top: boolean
  is_task: boolean
  typeName: string
  member: Member
  /** The publisher's certified enterprise. */
  company?: Company
  tags: string[]
  contents: PostContent[]
}

export interface FeeOption {
  day: Code
  fee: Code
}

export interface PostFormItem {
  id: Code
  label_name: string
  tips_text?: string
  is_required?: Code
  /** The options, one a line. */
  field?: string
  assembly: { type: string; form_name: string }
}

export interface PostType {
  /** 0 stands for the newest posts of every type. */
  id: Code
  name: string
  description?: string
  image?: string
  has_published?: Code
  is_anonymous?: Code
  is_task?: Code
  forms?: PostFormItem[] | null
  publish_fee?: FeeOption[] | null
  top_fee?: FeeOption[] | null
  /** The names of the tags to choose from, by board. */
  tags_text?: string[] | null
  tags_array?: string[] | null
}
