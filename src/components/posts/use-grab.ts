import { campusInfoTaskTake } from '@/api/api-list'
import { reasonOf } from '@/api/reasons'
import { unasked, type ApiReply } from '@/api/service'
import { agreed, answered, pause, signedIn, useAction } from '@/common/action'
import { changing } from '@/common/changes'
import { goto } from '@/common/fun'
import { useVisit } from '@/common/screen'
import { same } from '@/common/values'
import { findIdentityRoute } from '@/modules/identity'
import { myTakeList, type Post } from '@/modules/posts'
import { showToast } from '@/platform/dialog/dialog'

/** Asks for a task. After a lost reply, the list of those in hand tells whether it is the customer's. */
const take = ({ id }: Post): Promise<ApiReply> =>
  campusInfoTaskTake({ _id: id }).catch(async lost => {
    const { data } = await unasked(() => myTakeList(1, 20))
    if (!data.some(task => same(task.id, id))) throw lost
    return { status: 1, msg: '', data: undefined }
  })

/**
 * Takes a campus task. Only those who have proved their identity may. Whoever has left meanwhile still
 * hears that the task is theirs, so `taken` goes on by `useWays`.
 */
export function useGrab(taken: (post: Post) => unknown) {
  const visit = useVisit()

  async function offerIdentity() {
    const identity = await visit(findIdentityRoute())
    await agreed('您当前未认证，是否前往认证？', { title: '温馨提示', confirmText: '前往认证' })
    goto(identity)
  }

  return useAction(async (post: Post) => {
    await signedIn()
    const taking = () => changing({ kind: 'campus', id: post.id }, take(post))
    const reply = await answered(taking, '抢单中...')
    if (reply.status === 1) {
      showToast('抢单成功！')
      await pause(1000)
      taken(post)
    } else if (reasonOf(reply) === 'notIdentified') await offerIdentity()
  })
}
