import { parseJson, same } from '@/common/values'
import { is } from '@/platform/shape'
import type { ChatGroup, ChatMessage } from './records'

const isGroup = is.record({ id: is.code })
const isMessage = is.record({ group_id: is.code })

const dateOf = ({ lastLMsg }: ChatGroup) => Number(lastLMsg?.date) || 0

/** Puts the group with the newest message first. Groups without messages keep their order at the end. */
const newestFirst = (groups: ChatGroup[]) =>
  [...groups].sort((one, other) => dateOf(other) - dateOf(one))

/** The groups that a "group_list" frame brings, in the order in which they are shown. */
export function readGroups(frame: string) {
  const { group_list } = parseJson<{ group_list?: unknown }>(frame, {})
  return newestFirst(Array.isArray(group_list) ? group_list.filter(isGroup) : [])
}

/** The groups after a "say" frame, whose message counts as unread whoever wrote it. */
export function takeMessage(groups: ChatGroup[], frame: string) {
  const { data } = parseJson<{ data?: ChatMessage }>(frame, {})
  if (!data || !isMessage(data)) return groups
  const isMeant = ({ id }: ChatGroup) => same(id, data.group_id)
  const told = groups
    .filter(isMeant)
    .map(group => ({ ...group, unreadMsgCount: unreadIn(group) + 1, lastLMsg: data }))
  // The latest message also goes before others of the same second.
  return newestFirst([...told, ...groups.filter(group => !isMeant(group))])
}

export const unreadIn = ({ unreadMsgCount }: ChatGroup) => Number(unreadMsgCount) || 0

const media: Partial<Record<string, string>> = { voice: '语音消息', img: '图片消息' }

/** Who wrote a group's last message, and what. */
export function previewOf({ lastLMsg }: ChatGroup) {
  const { user_content, username, messageType = '', content } = lastLMsg ?? {}
  const writer = user_content?.type === 'buyer' ? '我' : (user_content?.name ?? username)
  if (!writer) return ''
  const text = messageType === 'text' && is.code(content) ? String(content) : ''
  return `${writer}:${media[messageType] ?? text}`
}
