import { getRunTypesV2 } from '@/api/api-list'
import { busy, need, useAction } from '@/common/action'
import { goto1 } from '@/common/fun'
import { give } from '@/common/hand-over'
import { dataOf, unlessEnded } from '@/common/loading'
import { route } from '@/common/route'
import { useOnTop, useVisit } from '@/common/screen'
import { same } from '@/common/values'
import type { RunKind } from '../errands'
import type { RunOrder } from './record'

const isOffered = (kinds: RunKind[] | null, { kind, type_id }: RunOrder) =>
  kinds?.some(one => one.kind === kind && one.list?.some(({ id }) => same(id, type_id)))

/**
 * Opens the errand form, filled in as for an earlier errand. A list has only a part of each errand,
 * so it passes `read` to load the whole one.
 */
export function useErrandReorder(read = async (order: RunOrder) => order) {
  const visit = useVisit()
  const isOnTop = useOnTop()

  return useAction(async (order: RunOrder) => {
    const whole = await busy('加载中...', async () => {
      const asked = getRunTypesV2({ status: 0, is_suggest: 1 })
      const kinds = dataOf(await visit(asked.catch(unlessEnded)))
      // If the kinds could not be loaded, the form will find out.
      if (kinds !== undefined) need(isOffered(kinds, order), '该跑腿栏目已被删除')
      return visit(read(order))
    })
    // Otherwise it would fill in whatever form is opened next.
    if (!isOnTop()) return
    give('again_order', whole)
    goto1(route('/pages/rider/form', { id: whole.type_id ?? 0, of: whole.id }))
  })
}
