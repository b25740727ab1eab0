import { campusInfoTaskTake } from '@/api/api-list'
import { reasonOf } from '@/api/reasons'
import { agreed, answered, pause, signedIn, useAction } from '@/common/action'
import { goto } from '@/common/fun'
import { useVisit } from '@/common/screen'
import { findIdentityRoute } from '@/modules/identity'
import type { Post } from '@/modules/posts'
import { showToast } from '@/platform/dialog/dialog'

/**
 * Takes a campus task. Only those who have proved their identity may. Whoever has left meanwhile still
 * hears that the task is theirs, so `taken` goes on by `useWays`. `missed` reads the post again, which
 * somebody else may have taken.
 */
export function useGrab(taken: (post: Post) => unknown, missed: (post: Post) => unknown) {
  const visit = useVisit()

  async function offerIdentity() {
    const identity = await visit(findIdentityRoute())
    await agreed('您当前未认证，是否前往认证？', { title: '温馨提示', confirmText: '前往认证' })
    goto(identity)
  }

  return useAction(async (post: Post) => {
    await signedIn()
    const reply = await answered(() => campusInfoTaskTake({ _id: post.id }), '抢单中...')
    if (reply.status === 1) {
      showToast('抢单成功！')
      await pause(1000)
      taken(post)
    } else if (reasonOf(reply) === 'notIdentified') await offerIdentity()
    else await missed(post)
  })
}
