import type { Code } from '@/store/types'

export interface Voice {
  /** Minutes and seconds, as in "01:05". */
  length: string
  url: string
}

export interface Picture {
  url: string
  /** The size at which the sender's phone shows it, in pixels. */
  w: number
  h: number
}

export interface ChatMessage {
  id: Code
  /** Made by the sender's phone, which recognises its own message by it. */
  uuid?: string
  uid: Code
  avatar?: string
  username?: string
  /** In seconds. */
  date?: Code
  group_id?: Code
  messageType: string
  content: unknown
}

/** The order that a group talks about. */
export interface OrderSummary {
  type?: string
  current_type?: string
  id?: Code
  meal_number?: Code
  type_name?: string
  created_at?: string
  user_info?: { name?: string } | null
  good_list?: { title?: string; quantity?: Code }[] | null
  remarks?: string
}

export interface ChatGroup {
  id: Code
  name?: string
  /** In seconds. */
  createtime?: Code
  unreadMsgCount?: Code
  /** The last message; an empty record in a group that has none. */
  lastLMsg?: Partial<ChatMessage> & { user_content?: { type?: string; name?: string } }
  content?: OrderSummary | null
}
