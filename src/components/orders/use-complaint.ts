import { computed, watch } from 'vue'
import { complaintDetail } from '@/api/api-list'
import { useRecord } from '@/common/loading'
import type { ComplaintKind } from '@/modules/complaints'
import type { Code } from '@/store/types'

/** The operator's answer to a complaint about an order, read again with every load of the order. */
export function useComplaintResult(order: () => { id: Code } | undefined, kind: ComplaintKind) {
  const complaint = useRecord((order_id: Code) =>
    complaintDetail({ order_id, kind }, { repeats: true }),
  )
  watch(order, loaded => loaded && complaint.load(loaded.id), { immediate: true })
  return computed(() => complaint.value?.dispose_contents)
}
