import { agreed, busy, tellOfNoReply, told } from '@/common/action'
import { goto } from '@/common/fun'
import type { ApiReply } from '@/api/service'
import { agreedToRepeat, sendNoted } from '@/common/action/unanswered'
import { stayDuring } from '@/platform/stack/stack'

interface Filing<T> {
  /** Names the account that the money comes from. */
  key: string
  /** Where the customer sees what became of earlier withdrawals. */
  records: Parameters<typeof goto>[0]
  send: () => Promise<ApiReply<T>>
}

/**
 * Asks before money is withdrawn; after an unanswered request, it warns of that first. The result is
 * undefined if no reply tells what became of this one.
 */
export async function fileWithdrawal<T>({ key, records, send }: Filing<T>) {
  await agreedToRepeat(key, {
    title: '上一笔提现可能已提交',
    again: '仍要提现',
    look: ['查看提现记录', () => goto(records)],
  })
  await agreed('确认提现吗?')
  // Whoever went back could come again and file the same twice.
  const reply = await stayDuring(() => busy('提交中...', () => sendNoted(key, send)))
  if (reply?.status === 1) told('已发起申请')
  else if (!reply) tellOfNoReply('提现')
  return reply
}
