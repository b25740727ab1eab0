import type { ApiReply } from '@/api/service'
import { stayDuring } from '@/platform/stack/stack'
import { agreed } from '.'
import { useForm, type Entry, type EntryKey } from '../screen'
import { agreedToRepeat, submitNoted, type NotedForm, type Warning } from './unanswered'

/**
 * A form that creates something. What the customer enters outlives the screen, until it is sent. After a
 * request that got no reply, they are asked before the next one, which might create the same again.
 */
export function useCreation<K extends EntryKey>(
  key: K,
  blank: Entry<K>,
  warning: Warning,
  of = '',
) {
  const draft = useForm(key, blank, of)
  const note = [key, of].join(':')
  return {
    draft,
    /** Asks before the form is sent. After an unanswered request, it warns of that first. */
    async confirm(question?: string) {
      await agreedToRepeat(note, warning)
      if (question) await agreed(question)
    },
    /** A refusal or a lost reply ends the action, and the form keeps its entries. */
    async send<T>(request: () => Promise<ApiReply<T>>, options?: NotedForm<T>) {
      // Going back would hide the outcome from the customer.
      const data = await stayDuring(() => submitNoted(note, request, options))
      draft.forget()
      return data
    },
  }
}
