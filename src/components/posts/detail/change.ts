import type { ApiReply } from '@/api/service'
import { submitted } from '@/common/action'
import type { Post } from '@/modules/posts'
import { showToast } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import type { Code } from '@/store/types'

declare module '@/platform/events' {
  interface AppEvents {
    /** A request to change the post with this id was answered, or its answer was lost. */
    postChanged: Code
  }
}

/**
 * Sends a change of a post and says that it is done. After a refusal the post loads again: the other
 * side may have changed it meanwhile, and then other things can be done with it. So it does after a lost
 * reply, when the change may have been made.
 */
export async function change(
  { id }: Post,
  send: () => Promise<ApiReply>,
  text: string,
  reload: () => unknown,
) {
  try {
    await submitted(send, '请稍等...')
  } catch (ended) {
    await reload()
    throw ended
  } finally {
    events.emit('postChanged', id)
  }
  showToast(text)
}
