import { same } from '@/common/values'
import { readMessage, type Message } from './content'
import type { OrderSummary } from './records'

/** The customer's own message is `isLoad` until the server has sent it back. */
export type Entry = Message & { isLoad?: boolean }

/** What the screen shows of a group, from top to bottom. */
export interface Conversation {
  /** Messages from the time before the visit, oldest first. */
  history: Entry[]
  order?: OrderSummary
  /** Messages that came during the visit, the ones that still wait for the server last. */
  fresh: Entry[]
  title: string
  /** The oldest history page that has arrived. */
  page: number
  /** How many older messages the server still has. */
  older: number
}

/** A page of history, as the server sends it. */
export interface HistoryPage {
  record?: { list?: unknown; total?: unknown } | null
  content?: OrderSummary | null
  name?: unknown
  user_nums?: unknown
}

export const opened = (waiting: Entry[] = []): Conversation => ({
  history: [],
  fresh: waiting,
  title: '',
  page: 0,
  older: 0,
})

export const entries = ({ history, fresh }: Conversation) => [...history, ...fresh]

/** Seconds in which the server confirms a message, unless the line or the group is gone. */
export const PATIENCE = 15

export const isLate = ({ isLoad, date }: Entry, now: number) =>
  Boolean(isLoad) && now - Number(date) >= PATIENCE

export const waiting = ({ fresh }: Conversation) => fresh.filter(({ isLoad }) => isLoad)

const listOf = ({ record }: HistoryPage): unknown[] =>
  Array.isArray(record?.list) ? record.list : []

export const messagesOf = (page: HistoryPage) => listOf(page).flatMap(row => readMessage(row) ?? [])

/** Another member's message may carry the same uuid, so that alone doesn't make it one's own. */
const isEchoOf = (message: Message, uid: unknown) => (entry: Entry) =>
  !!message.uuid && entry.uuid === message.uuid && same(message.uid, uid)

const isIn = (list: Message[], uid: unknown) => {
  const ids = new Set(list.map(({ id }) => String(id)))
  return (entry: Entry) =>
    ids.has(String(entry.id)) || list.some(message => isEchoOf(message, uid)(entry))
}

/** Takes a message that the server sends. One's own takes the place of its waiting copy. */
export function withMessage(chat: Conversation, message: Message, uid: unknown): Conversation {
  const isEcho = isEchoOf(message, uid)
  if (chat.fresh.some(isEcho))
    return { ...chat, fresh: chat.fresh.map(entry => (isEcho(entry) ? message : entry)) }
  if (entries(chat).some(({ id }) => same(id, message.id))) return chat
  const sent = chat.fresh.filter(({ isLoad }) => !isLoad)
  return { ...chat, fresh: [...sent, message, ...waiting(chat)] }
}

/** Adds the copy of a message that is on its way to the server. */
export const withOwn = (chat: Conversation, copy: Entry): Conversation => ({
  ...chat,
  fresh: [...chat.fresh, copy],
})

/** An empty page is the end, also when the server has counted more messages than it sends. */
function counted(chat: Conversation, page: HistoryPage): Conversation {
  const known = entries(chat).length - waiting(chat).length
  const older = listOf(page).length ? Number(page.record?.total) - known : 0
  return { ...chat, older: Math.max(0, older || 0) }
}

/** The card of an errand is told by `current_type` alone. */
const orderOf = ({ content }: HistoryPage): OrderSummary | undefined =>
  content?.current_type === 'run' ? { ...content, type: 'run' } : (content ?? undefined)

/**
 * Takes the newest page of history, which is asked for on every new connection. If nothing was
 * missed between it and what is shown, that stays in place; otherwise the page replaces it. The
 * `early` messages came over the new connection before the page, so they don't tell what was missed.
 */
export function withNewest(
  chat: Conversation,
  page: HistoryPage,
  uid: unknown,
  early: Message[] = [],
): Conversation {
  const list = messagesOf(page)
  const head = { order: orderOf(page), title: `${page.name ?? ''}(${page.user_nums ?? 0})` }
  const [isListed, isEarly] = [isIn(list, uid), isIn(early, uid)]
  const known = { ...chat, fresh: chat.fresh.filter(entry => !isEarly(entry)) }
  const add = (all: Conversation, message: Message) => withMessage(all, message, uid)

  const joined = entries(known).some(entry => !entry.isLoad && isListed(entry))
    ? list.reduce(add, known)
    : { ...known, history: list, fresh: waiting(known).filter(copy => !isListed(copy)), page: 1 }
  // The page may have been made before the last of the early messages.
  const later = early.slice(early.map(isListed).lastIndexOf(true) + 1)
  return counted({ ...later.reduce(add, joined), ...head }, page)
}

/** Puts the next older page in front. New messages shift the pages, so some may be known already. */
export function withOlder(chat: Conversation, page: HistoryPage, uid: unknown): Conversation {
  const list = messagesOf(page)
  const isListed = isIn(list, uid)
  const fresh = chat.fresh.filter(entry => !entry.isLoad || !isListed(entry))
  const known = new Set([...chat.history, ...fresh].map(({ id }) => String(id)))
  const history = [...list.filter(({ id }) => !known.has(String(id))), ...chat.history]
  return counted({ ...chat, history, fresh, page: chat.page + 1 }, page)
}

/**
 * Whether the server's messages reach back to before this copy was written. Only then does its
 * absence prove that it never arrived.
 */
export const reachesBack = (chat: Conversation, copy: Entry) =>
  !chat.older ||
  entries(chat).some(({ date, isLoad }) => !isLoad && Number(date) < Number(copy.date))
