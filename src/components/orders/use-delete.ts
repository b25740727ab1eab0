import { getWithShops, orderDelete, runDelete, runGet } from '@/api/api-list'
import { unasked } from '@/api/service'
import { agreed, deletion, pause, submitted, told, useAction } from '@/common/action'
import { useLeave } from '@/common/screen'
import { changing, type OrderKey } from '@/common/changes'
import type { Code } from '@/store/types'

const kinds = {
  order: (_id: Code) =>
    deletion(orderDelete({ _id }), () => getWithShops({ _id, hasRoads: 0 }, unasked)),
  run: (_id: Code) => deletion(runDelete({ _id }), () => runGet({ order_id: _id }, unasked)),
}

/** Deletes an order or an errand for good, and leaves its screen. */
export function useDelete(kind: OrderKey['kind']) {
  const leave = useLeave()
  return useAction(async ({ id }: { id: Code }) => {
    await agreed('请注意，订单删除后将无法恢复，确认删除订单吗？', {
      title: '温馨提示',
      confirmText: '确认删除',
    })
    await submitted(() => changing({ kind, id }, kinds[kind](id)), '删除中...')
    told('删除成功')
    await pause(1000)
    leave()
  })
}
