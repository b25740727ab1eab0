import { hasEntries, useEvent } from '@/common/screen'
import { events } from '@/platform/events'
import { stayDuring, top } from '@/platform/stack/stack'
import type { Code } from '@/store/types'

/** A record that more than one screen shows. Takeaway orders and errands count their ids apart. */
export interface RecordKey {
  kind: 'order' | 'run' | 'address' | 'profile' | 'post' | 'club' | 'favourite'
  /** Empty for one that is being created. */
  id: Code
}

export interface OrderKey extends RecordKey {
  kind: 'order' | 'run'
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A request that changes this record is on its way. */
    changing: RecordKey
    /** That was answered, or its answer was lost. */
    changed: RecordKey
  }
}

/** The requests on their way, each with what it changes. */
const underWay = new Map<Promise<unknown>, RecordKey>()

/**
 * Passes on a request that changes a record. All that show the record then read it again, also after a
 * refusal or a lost reply: mostly it has moved on, and no longer allows what they offer. Nobody leaves
 * what they have entered before its outcome is known.
 */
export function changing<T>(record: RecordKey, request: Promise<T>) {
  underWay.set(request, record)
  events.emit('changing', record)
  const outcome = request.finally(() => {
    underWay.delete(request)
    events.emit('changed', record)
  })
  return top.value && hasEntries(top.value) ? stayDuring(() => outcome) : outcome
}

/** Resolves once no record of this kind is being changed. What is read sooner may be what it was. */
export async function settled(kind: RecordKey['kind']) {
  const requests = [...underWay.keys()].filter(request => underWay.get(request)!.kind === kind)
  if (requests.length) await Promise.allSettled(requests)
}

/** Runs after each change of a record of this kind, on whatever screen it was made. */
export const onChanged = (kind: RecordKey['kind'], run: (id: Code) => unknown) =>
  useEvent('changed', record => record.kind === kind && run(record.id))

const keyOf = ({ kind, id }: RecordKey) => `${kind}:${id}`

/** Records that have been on a screen of their own, which may have shown a newer state than their lists. */
const opened = new Set<string>()
export const markOpened = (record: RecordKey) => void opened.add(keyOf(record))
export const wasOpened = (record: RecordKey) => opened.has(keyOf(record))
