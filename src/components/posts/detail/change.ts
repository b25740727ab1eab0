import type { ApiReply } from '@/api/service'
import { submitted } from '@/common/action'
import { showToast } from '@/platform/dialog/dialog'

/**
 * Sends a change of a post and says that it is done. After a refusal the post loads again: the other
 * side may have changed it meanwhile, and then other things can be done with it. So it does after a lost
 * reply, when the change may have been made.
 */
export async function change(send: () => Promise<ApiReply>, text: string, reload: () => unknown) {
  await submitted(send, '请稍等...').catch(async ended => {
    await reload()
    throw ended
  })
  showToast(text)
}
