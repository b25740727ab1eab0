import { shallowReactive } from 'vue'
import { StepEnded, type ApiReply } from '@/api/service'
import { pause } from '../rate'
import { useLatest } from './latest'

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
  }: Options<Data, NoInfer<Question>, T> = {},
) {
  const begin = useLatest()
  let lastQuestion = [] as unknown as Question

  const record = shallowReactive({
    state: 'loading' as Loaded<T>['state'],
    value: undefined as T | undefined,
    /** True during any request, including a reload while the old record is shown. */
    asking: false,
    load,
    retry: () => load(...lastQuestion),
    /** Forgets the record and drops the reply that is under way. */
    reset() {
      begin()
      Object.assign(record, { state: 'loading', value: undefined, asking: false })
    },
  })

  async function load(...question: Question): Promise<T> {
    const isNewest = begin()
    if (!isNewest()) throw new StepEnded('closed')
    lastQuestion = question
    record.asking = true
    if (record.state === 'failed') record.state = 'loading'
    let hasCome = false
    try {
      if (wait) await pause(wait)
      if (!isNewest()) throw new StepEnded('overtaken')
      const reply = await ask(...question)
      if (reply?.status !== 1 || !isNewest()) throw new StepEnded(reply)
      const value = read(reply.data)
      Object.assign(record, { value, state: isEmpty(value) ? 'empty' : 'there' })
      hasCome = true
      onLoad?.(value, question)
      return value
    } finally {
      if (isNewest()) {
        record.asking = false
        const isLost = !hasCome && (!keeps || record.state === 'loading')
        if (isLost) Object.assign(record, { state: 'failed', value: undefined })
      }
    }
  }

  return record
}
