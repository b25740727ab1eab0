import type { ApiReply } from '@/api/service'
import { submitted } from '@/common/action'
import { changing } from '@/common/changes'
import type { Post } from '@/modules/posts'
import { showToast } from '@/platform/dialog/dialog'

/** Sends a change of a post and says that it is done. */
export async function change({ id }: Post, send: () => Promise<ApiReply>, text: string) {
  await submitted(() => changing({ kind: 'post', id }, send()), '请稍等...')
  showToast(text)
}
