import type { ApiReply } from '@/api/service'
import { accepted, answered } from '@/common/action'
import { showToast } from '@/platform/dialog/dialog'

/**
 * Sends a change of a post and says that it is done. After a refusal the post loads again: the other
 * side may have changed it meanwhile, and then other things can be done with it.
 */
export async function change(send: () => Promise<ApiReply>, text: string, reload: () => unknown) {
  const reply = await answered(send, '请稍等...')
  if (reply.status !== 1) await reload()
  accepted(reply)
  showToast(text)
}
