import { computed } from 'vue'
import { runIncreaseSubmit } from '@/api/api-list'
import { need, submitted, useAction } from '@/common/action'
import { changing } from '@/common/changes'
import { useSheet, useVisit } from '@/common/screen'
import { cents } from '@/common/values'
import { t } from '@/locales'
import type { RunOrder } from '@/modules/errand-orders'
import { agreedToPayAgain, shownBy, type OrderPayment } from '@/modules/payment'
import type { Code } from '@/store/types'

declare module '@/api/replies' {
  interface Replies {
    /** The id by which the added sum is paid. */
    '/run/increase': Code
  }
}

const added = {
  tips: { kind: 0, title: '增加服务小费', placeholder: '可以让订单更快的被接' },
  price: { kind: 1, title: '增加商品预算费用', placeholder: t('YSFY') },
}

type Added = keyof typeof added

/** Adds a tip for the runner, or to the budget for the goods, and pays it like the errand itself. */
export function useAdding(order: () => RunOrder, payment: OrderPayment) {
  const visit = useVisit()
  const question = useSheet<Added>()

  const add = useAction(async (amount: string) => {
    const errand = order()
    const { id, pay_type } = errand
    need(/^\d+(\.\d{1,2})?$/.test(amount) && cents(amount) > 0, '请输入正确金额')
    const extra = question.about!
    const fields = { kind: added[extra].kind, run_id: id, amount, pay_type }
    await agreedToPayAgain('increase', { of: id, extra }, shownBy(errand, 'run'))
    // A customer who leaves meanwhile doesn't pay.
    const adding = () => changing({ kind: 'run', id }, runIncreaseSubmit(fields))
    const increase_id = await visit(submitted(adding))
    await payment.pay('increase', { increase_id, total: amount }, errand, extra)
  })

  return { question, add, words: computed(() => question.about && added[question.about]) }
}
