import { hasInjectionContext, shallowReactive } from 'vue'
import { asNow, StepEnded, unasked, type ApiReply } from '@/api/service'
import { events } from '@/platform/events'
import { concerns, isOf, reading, withNews, type RecordKey } from '../changes'
import { pause } from '../rate'
import { onBack, useEvent } from '../screen'
import { useCatchUp } from './catch-up'
import { useLatest } from './latest'
import { unlessEnded } from './reply'

/** The part of `useRecord`'s result that a view needs. */
export interface Loaded<T> {
  /** A loaded record stays "there" during a reload and, by default, after a failed reload. */
  readonly state: 'loading' | 'failed' | 'empty' | 'there'
  readonly value: T | undefined
  /** Repeats the last load with the same arguments. */
  retry: () => Promise<unknown>
}

interface Options<Data, Question extends unknown[], T> {
  /** Converts the server's data to the screen's record. If it throws, the load counts as failed. */
  read?: (data: Data) => T
  /** By default, null, undefined and an empty list count as empty. */
  isEmpty?: (record: T) => boolean
  /** Runs after every successful load, including retries. */
  onLoad?: (record: T, question: Question) => unknown
  /** Set to false to drop the old record when a later load fails, as a search must. */
  keeps?: boolean
  /** Debounces loads by this many milliseconds. */
  wait?: number
  /**
   * What the record is. It then stays fresh: it follows each change of that, wherever it was made, and is
   * read again when the customer comes back to its screen.
   */
  of?: RecordKey | ((record: T) => RecordKey)
}

const hasNothing = (record: unknown) =>
  record === undefined || record === null || (Array.isArray(record) && !record.length)

/**
 * Loads one record from the server. `load` resolves with the record, and throws `StepEnded` if the
 * request failed, a newer load overtook it or the screen has closed.
 */
export function useRecord<Data, Question extends unknown[] = [], T = Data>(
  ask: (...question: Question) => Promise<ApiReply<Data> | undefined>,
  {
    read = data => data as unknown as T,
    isEmpty = hasNothing,
    onLoad,
    keeps = true,
    wait,
    of,
  }: Options<Data, NoInfer<Question>, T> = {},
) {
  const begin = useLatest()
  let lastQuestion = [] as unknown as Question
  /** What has changed since the record was read. */
  const unread = new Set<RecordKey>()

  const record = shallowReactive({
    state: 'loading' as Loaded<T>['state'],
    value: undefined as T | undefined,
    /** True during any request, including a reload while the old record is shown. */
    asking: false,
    load(...question: Question) {
      lastQuestion = question
      if (record.state === 'failed') record.state = 'loading'
      return load(...question)
    },
    retry: (): Promise<T> => record.load(...lastQuestion),
    /** Forgets the record and drops the reply that is under way. */
    reset() {
      begin()
      unread.clear()
      Object.assign(record, { state: 'loading', value: undefined, asking: false })
    },
  })

  /** A record that has yet to come may not be known by its key. */
  const keyOf = (value?: T) =>
    typeof of !== 'function' ? of : value === undefined ? undefined : of(value)

  /**
   * Nobody has asked for this, so nobody is told of a failure or asked to log in. What has failed stays so until
   * it has come: what the screen shows in its place would otherwise close and open again, and load.
   */
  const renew = () => unasked(() => load(...lastQuestion)).catch(unlessEnded)

  const isHere = () => record.state === 'there' || record.state === 'empty'
  const hasBegun = () => record.asking || record.state !== 'loading'
  if (hasInjectionContext())
    onBack(() => {
      if (!hasBegun() || (!of && record.state !== 'failed')) return
      const question = lastQuestion
      // With another login, the screen loads all anew by itself.
      queueMicrotask(() => question === lastQuestion && renew())
    })

  if (of) {
    const catchUp = useCatchUp(unread, renew)
    useEvent('changed', change => {
      const { value } = record
      const key = keyOf(value)
      if (key && !concerns(change, key)) return
      // News that come before the record are laid over it then.
      const isTold = change.news !== undefined && isOf(change, key ?? change)
      if (isTold) record.value = withNews(value, change)
      else if (hasBegun()) {
        unread.add(change)
        catchUp()
      }
    })
  }

  async function load(...question: Question): Promise<T> {
    const send = asNow()
    const isNewest = begin()
    if (!isNewest()) throw new StepEnded('closed')
    record.asking = true
    let hasCome = false
    try {
      if (wait) await pause(wait)
      if (!isNewest()) throw new StepEnded('overtaken')
      const newest = reading()
      const reply = await send(() => ask(...question))
      if (reply?.status !== 1 || !isNewest()) throw new StepEnded(reply)
      const sent = read(reply.data)
      const key = keyOf(sent)
      const value = key ? newest(sent, key) : sent
      if (key?.id) events.emit('seen', { ...key, news: Object(value) })
      Object.assign(record, { value, state: isEmpty(value) ? 'empty' : 'there' })
      hasCome = true
      send(() => onLoad?.(value, question))
      return value
    } finally {
      if (isNewest()) {
        record.asking = false
        const isLost = !hasCome && (!keeps || !isHere())
        if (isLost) Object.assign(record, { state: 'failed', value: undefined })
        if (hasCome || isLost) unread.clear()
      }
    }
  }

  return record
}
