import { computed } from 'vue'
import { stored } from '@/store/stored'
import type { Code } from '@/store/types'

declare module '@/platform/storage' {
  interface Stored {
    /** What the customer has begun to write, by the chat's group. */
    chatDrafts: Record<string, string | undefined>
  }
}

/** The customer's unfinished message to a group. It waits until they come back to it. */
export function useChatDraft(group_id: Code) {
  const drafts = stored('chatDrafts', {})
  return computed({
    get: () => drafts.value[group_id] ?? '',
    set: text => (drafts.value = { ...drafts.value, [group_id]: text || undefined }),
  })
}
