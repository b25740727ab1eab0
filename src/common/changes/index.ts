import type { ApiReply } from '@/api/service'
import { same } from '@/common/values'
import { events } from '@/platform/events'
import { isRecord } from '@/platform/shape'
import type { Code } from '@/store/types'

/** A record that more than one screen shows. Orders, errands and each board count their ids apart. */
export interface RecordKey {
  /** "account": what the customer has with the operator, such as points, levels, coupons and money. */
  kind:
    | 'order'
    | 'run'
    | 'address'
    | 'profile'
    | 'campus'
    | 'convenience'
    | 'club'
    | 'favourite'
    | 'account'
    | 'rider'
    | 'bargain'
  /** Empty for one that is being created. What shows all of a kind names none. */
  id?: Code
}

export interface OrderKey {
  kind: 'order' | 'run'
  id: Code
}

export interface Change extends RecordKey {
  /** The fields that are now other than before, if the reply has told. Null if the record is gone. */
  news?: object | null
  /** The server has left the record as it was. */
  isRefused?: boolean
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A request that changes this record is on its way. */
    changing: RecordKey
    /** That was answered, or its answer was lost. */
    changed: Change
    /** The record was loaded on a screen of its own, which may show a newer state than lists do. */
    seen: Change
  }
}

/** The requests on their way, each with what it changes. */
const underWay = new Map<Promise<unknown>, RecordKey>()

/** What has changed since the app began. A change is known by its place. */
const changes: Change[] = []

/**
 * Passes on a request that changes a record. `newsOf` finds in the reply how the record is now, and all that
 * show it follow at once. Without news they read it again, also after a refusal or a lost reply: mostly it
 * has moved on, and no longer allows what they offer.
 */
export function changing<T>(
  record: RecordKey,
  request: Promise<T>,
  newsOf: (reply: T) => object | null | undefined = () => undefined,
) {
  underWay.set(request, record)
  events.emit('changing', record)
  const tell = (news?: object | null, isRefused = false) => {
    underWay.delete(request)
    const change = { ...record, news, isRefused }
    changes.push(change)
    events.emit('changed', change)
  }
  return request.then(
    reply => {
      tell(newsOf(reply), Object(reply).status === 0)
      return reply
    },
    failure => {
      tell()
      throw failure
    },
  )
}

/** The news of a request that deletes the record. */
export const gone = ({ status }: ApiReply) => (status === 1 ? null : undefined)

/** Resolves once no such record is being changed. What is read sooner may be what it was. */
export async function settled(kind: RecordKey['kind'], id?: Code) {
  const isSuch = (request: Promise<unknown>) => concerns(underWay.get(request)!, { kind, id })
  const requests = [...underWay.keys()].filter(isSuch)
  if (requests.length) await Promise.allSettled(requests)
}

/** Whether a change is one of this very record. */
export const isOf = (change: RecordKey, shown: RecordKey) =>
  change.kind === shown.kind && same(change.id, shown.id)

/** Whether a change concerns what is shown, which may be all of a kind. */
export const concerns = (change: RecordKey, { kind, id = change.id }: RecordKey) =>
  isOf(change, { kind, id })

/** Lays the news over a record, which may be a part of it. */
export const withNews = <T>(record: T, { news }: Change): T =>
  news && isRecord(record) ? { ...record, ...news } : record

/**
 * Call this before records are read. The reply may be from before a change that was answered meanwhile, so
 * the returned function brings each record to what it is now.
 */
export function reading() {
  const since = changes.length
  return <T>(record: T, key: RecordKey) =>
    changes
      .slice(since)
      .filter(change => isOf(change, key))
      .reduce(withNews, record)
}
