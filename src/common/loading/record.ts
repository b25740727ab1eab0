import { getCurrentScope, onScopeDispose, shallowReactive } from 'vue'
import { StepEnded, type ApiReply } from '@/api/service'
import { latest } from './latest'

/** What a view needs to know of a record that is loaded. */
export interface Loaded<T> {
  /** Once there is a record it stays, also while it is loaded again and, by default, when that fails. */
  readonly state: 'loading' | 'failed' | 'empty' | 'there'
  readonly value: T | undefined
  /** Asks the last question again. */
  retry: () => Promise<unknown>
}

interface Options<Data, Question extends unknown[], T> {
  /** Makes the screen's record of the server's. Where it throws, the load has failed. */
  read?: (data: Data) => T
  /** By default a record is empty when there is none, and a list when it has no entries. */
  isEmpty?: (record: T) => boolean
  /** Follows each record that has come, also by a retry. */
  onLoad?: (record: T, question: Question) => unknown
  /** False where a record must not pass for the answer to a later question that failed, as in a search. */
  keeps?: boolean
  /** Milliseconds before it asks: of loads that come together, only the last one is sent. */
  wait?: number
}

const hasNothing = (record: unknown) =>
  record === undefined || record === null || (Array.isArray(record) && !record.length)

/**
 * One record of the server. `load` gives it; a load that failed, was overtaken by a newer one or has
 * outlived its screen ends the step of whoever waits for it.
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
  const begin = latest()
  let lastQuestion = [] as unknown as Question
  if (getCurrentScope()) onScopeDispose(begin)

  const record = shallowReactive({
    state: 'loading' as Loaded<T>['state'],
    value: undefined as T | undefined,
    /** A request is under way, perhaps behind a record that is shown. */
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
    lastQuestion = question
    record.asking = true
    if (record.state === 'failed') record.state = 'loading'
    let hasCome = false
    try {
      if (wait) await new Promise(resolve => setTimeout(resolve, wait))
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
