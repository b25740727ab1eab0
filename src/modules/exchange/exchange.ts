import { exchangeExchange } from '@/api/api-list'
import { StepEnded } from '@/api/service'
import { submitted } from '@/common/action'
import { goto } from '@/common/fun'
import { holdBack } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import { agreedToRepeat, sendNoted } from '../placing'

interface Purchase {
  third_exchange_id: Code
  quantity: number
  remark: string
  phone: string
  address: string
}

/**
 * Spends the customer's points and returns the id of the exchange. After one that got no answer, it
 * warns of that first.
 */
export async function exchange(purchase: Purchase) {
  const key = `exchange:${purchase.third_exchange_id}`
  await agreedToRepeat(key, {
    title: '上一次兑换可能已提交',
    again: '仍要兑换',
    look: ['查看兑换记录', () => goto('/pagesExchange/exchange-record/exchange-record')],
  })
  // Going back would hide the outcome from the customer.
  const release = holdBack(() => true)
  try {
    const data = await submitted(async () => {
      const reply = await sendNoted(
        key,
        () => exchangeExchange({ ...purchase }),
        data => data?.log?.id,
      )
      if (!reply) throw new StepEnded('unanswered')
      return reply
    }, '支付中...')
    return data!.log!.id!
  } finally {
    release()
  }
}
