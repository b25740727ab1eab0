import { turntableConfig } from '@/api/api-list'
import { useRecord } from '@/common/loading'

/** Whether a page shows the entry to the lucky draw. */
export const useWheelEntry = (pageKey: 'MY' | 'ORDER_LIST' | 'PAY') =>
  useRecord(turntableConfig, {
    read: config => Number(config?.status) !== 0 && Boolean(config?.show_page?.includes(pageKey)),
  })
