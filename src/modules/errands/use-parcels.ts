import { agreed } from '@/common/action'
import { goto } from '@/common/fun'
import { give } from '@/common/hand-over'
import { route } from '@/common/route'
import { onShow } from '@/common/screen'
import type { Context } from './context'
import { feeOfParcels, roundedYuan } from './options'
import type { ExpressParcel } from './records'
import { keptParcels } from './use-parcel'

/** The parcels that the runner fetches. Each is entered on a screen of its own. */
export function useParcels({ errand, isResumed, change }: Context) {
  // The parcels of an earlier form.
  if (!isResumed) give('cacheExpressList', [])

  function initCacheExpressList(parcels: ExpressParcel[]) {
    const now = errand.submit_data.fields.express_info
    if (JSON.stringify(parcels) === JSON.stringify(now)) return
    return change(({ submit_data }) => {
      // The tip contains what the parcels cost, so it changes with them.
      submit_data.tips = roundedYuan(submit_data.tips + feeOfParcels(parcels) - feeOfParcels(now))
      submit_data.fields.express_info = parcels
    })
  }

  onShow(async () => {
    const parcels = await keptParcels()
    if (parcels.length) await initCacheExpressList(parcels)
  })

  return {
    gotoAddExpress: () => goto('/pages/rider/add-express'),
    editExpress: (index: number) => goto(route('/pages/rider/add-express', { index })),
    async deleteExpress(index: number) {
      await agreed('确定删除该物品信息吗？')
      const parcels = errand.submit_data.fields.express_info.filter((_, at) => at !== index)
      give('cacheExpressList', parcels)
      await initCacheExpressList(parcels)
    },
  }
}
