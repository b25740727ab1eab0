import { exchangeExchange } from '@/api/api-list'
import { accepted } from '@/common/action'
import { sendOnce } from '@/common/action/send-once'
import { changing } from '@/common/changes'
import type { Entered } from '@/common/screen'
import type { Code } from '@/store/types'

interface Purchase {
  third_exchange_id: Code
  quantity: number
  remark: string
  phone: string
  address: string
}

/**
 * Spends the customer's points and returns the id of the exchange. `assure` ends the action if it costs other
 * than what is shown. The purchase is read after that, as the customer may have typed on meanwhile.
 */
export async function exchange(
  purchase: () => Purchase,
  entered: Entered,
  assure: () => Promise<void>,
) {
  const reply = await sendOnce({
    entered,
    warning: {
      title: '上一次兑换可能已提交',
      again: '仍要兑换',
      look: '查看兑换记录',
      open: go => go('/pagesExchange/exchange-record/exchange-record'),
    },
    prepare: assure,
    send: () => changing({ kind: 'account' }, exchangeExchange({ ...purchase() })),
    isComplete: data => data?.log?.id,
    text: '支付中...',
  })
  return accepted(reply)!.log!.id!
}
