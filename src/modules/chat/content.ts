import { dateOf } from '@/common/mixin'
import { code, parseJson, twoDigits } from '@/common/values'
import type { ChatMessage, Picture, Voice } from './records'

interface Contents {
  text: string
  img: Picture
  voice: Voice
}

/** What a customer can send. */
export type Content = {
  [Kind in keyof Contents]: { messageType: Kind; content: Contents[Kind] }
}[keyof Contents]

/** A message whose content is known to fit its type. */
export type Message = Omit<ChatMessage, 'messageType' | 'content'> & Content

/** A record with an address, which may come as JSON text. */
function media(content: unknown) {
  const record = parseJson<{ url?: unknown } | null>(content, null)
  return typeof record?.url === 'string' && record.url ? record : undefined
}

const readers: Record<string, ((content: unknown) => unknown) | undefined> = {
  text: content => String(content ?? ''),
  img: media,
  voice: media,
}

/** Reads a message from the server. One that the app can't show gives undefined. */
export function readMessage(value: unknown): Message | undefined {
  const message = value as ChatMessage | null | undefined
  const content = readers[message?.messageType ?? '']?.(message?.content)
  if (!message || content === undefined) return undefined
  return { ...message, id: message.id ?? message.uuid, content } as Message
}

/** The largest width and height of a picture in a chat, in rpx. */
export const PICTURE_BOUND = 350

/** Scales a picture down to a square of `bound` pixels. One of unknown size fills the square. */
export function fitPicture({ url, w, h }: Picture, bound: number): Picture {
  const ratio = code(w) / code(h)
  if (!(ratio > 0 && ratio < Infinity)) return { url, w: bound, h: bound }
  if (w <= bound && h <= bound) return { url, w, h }
  return ratio > 1 ? { url, w: bound, h: bound / ratio } : { url, w: bound * ratio, h: bound }
}

/** The length of a clip of so many seconds, such as "01:05". */
export const clipLength = (seconds: number) =>
  [seconds / 60, Math.floor(seconds) % 60].map(twoDigits).join(':')

const minute = 60
const hour = 60 * minute
const day = 24 * hour
const week = 7 * day
const month = 30 * day

const ages: [from: number, unit: string][] = [
  [month, '月前'],
  [week, '周前'],
  [day, '天前'],
  [hour, '小时前'],
  [minute, '分钟前'],
]

/** How long ago a message was written. Both moments are in seconds. */
export function relativeTime(date: unknown, now: number) {
  const moment = code(date)
  if (!(moment > 0)) return ''
  const age = now - moment
  if (age < 0) return '不久前'
  if (age > 4 * month) return dateOf(moment).replace(/(.+)-(.+)-(.+)/, '$1年$2月$3日')
  const [size, unit] = ages.find(([from]) => age >= from) ?? []
  return size ? Math.floor(age / size) + unit! : '刚刚'
}
