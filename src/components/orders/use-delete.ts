import { orderDelete, runDelete } from '@/api/api-list'
import { agreed, pause, submitted, told, useAction } from '@/common/action'
import { changing, gone, type OrderKey } from '@/common/changes'
import { useLeave } from '@/common/screen'
import { cancelQuestion, payOutcome } from '@/modules/payment'
import type { Code } from '@/store/types'

const kinds = { order: orderDelete, run: runDelete }

/** Deletes an order or an errand for good, and leaves its screen. */
export function useDelete(kind: OrderKey['kind']) {
  const leave = useLeave()
  return useAction(async ({ id, status }: { id: Code; status: Code }) => {
    const usual = '请注意，订单删除后将无法恢复，确认删除订单吗？'
    // A payment whose outcome the order shows is no longer in doubt.
    const isUnpaid = payOutcome(status) === 'unpaid'
    await agreed(isUnpaid ? cancelQuestion(usual, kind, id, '删除') : usual, {
      title: '温馨提示',
      confirmText: '确认删除',
    })
    await submitted(() => changing({ kind, id }, kinds[kind]({ _id: id }), gone), '删除中...')
    told('删除成功')
    await pause(1000)
    leave()
  })
}
