import type { ApiReply } from '@/api/service'
import { submitted } from '@/common/action'
import { showToast } from '@/platform/dialog/dialog'

/** Sends a change of a post and says that it is done. */
export async function change(send: () => Promise<ApiReply>, text: string) {
  await submitted(send, '请稍等...')
  showToast(text)
}
