import type { ApiReply } from '@/api/service'
import { accepted, told } from '@/common/action'
import { sendOnce } from '@/common/action/send-once'
import { changing } from '@/common/changes'
import { goto } from '@/common/fun'
import type { Entered } from '@/common/screen'
import type { Code } from '@/store/types'

export type EnteredWithdrawal = Entered & { value: { amount: Code }; keep: () => unknown }

interface Filing<T> {
  entered: EnteredWithdrawal
  /** Where the customer sees what became of earlier withdrawals. */
  records: Parameters<typeof goto>[0]
  send: () => Promise<ApiReply<T>>
}

/** Asks before money is withdrawn. */
export async function fileWithdrawal<T>({ entered, records, send }: Filing<T>) {
  const reply = await sendOnce({
    entered: {
      name: entered.name,
      get value() {
        return entered.value
      },
      // The next withdrawal usually goes to the same account.
      forget() {
        entered.value.amount = ''
        // The form may close at once.
        entered.keep()
      },
    },
    warning: {
      title: '上一笔提现可能已提交',
      again: '仍要提现',
      look: '查看提现记录',
      open: go => go(records),
    },
    question: ['确认提现吗?'],
    send: () => changing({ kind: 'account' }, send()),
  })
  accepted(reply)
  told('已发起申请')
}
