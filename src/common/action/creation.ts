import type { ApiReply } from '@/api/service'
import { agreed } from '.'
import type { HandOvers } from '../hand-over'
import { useEntries } from '../screen'
import { agreedToRepeat, submitNoted, type NotedForm, type Warning } from './unanswered'

/**
 * A form that creates something. What the customer enters outlasts a reload, until it is sent or the
 * form closes. After a request that got no reply, they are asked before the next one, which might
 * create the same again.
 */
export function useCreation<K extends keyof HandOvers>(
  key: K,
  fresh: HandOvers[K],
  warning: Warning,
) {
  const draft = useEntries(key, fresh)
  const note = [key, Object(fresh).of].join(':')
  return {
    draft,
    /** Asks before the form is sent. After an unanswered request, it warns of that first. */
    async confirm(question?: string) {
      await agreedToRepeat(note, warning)
      if (question) await agreed(question)
    },
    /** A refusal or a lost reply ends the action, and the form keeps its entries. */
    async send<T>(request: () => Promise<ApiReply<T>>, options?: NotedForm<T>) {
      const data = await submitNoted(note, request, options)
      draft.forget()
      return data
    },
  }
}
