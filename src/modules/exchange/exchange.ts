import { exchangeExchange } from '@/api/api-list'
import { goto } from '@/common/fun'
import { stayDuring } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import { agreedToRepeat, submitNoted } from '@/common/action/unanswered'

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
  const data = await stayDuring(() =>
    submitNoted(key, () => exchangeExchange({ ...purchase }), {
      text: '支付中...',
      isComplete: data => data?.log?.id,
    }),
  )
  return data!.log!.id!
}
