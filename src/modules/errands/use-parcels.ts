import { agreed } from '@/common/action'
import { goto } from '@/common/fun'
import { give } from '@/common/hand-over'
import { route } from '@/common/route'
import type { Context } from './context'
import { feeOfParcels, roundedYuan } from './options'
import type { ExpressParcel } from './records'
import { withPicturesThere } from './use-parcel'

/** The parcels that the runner fetches. Each is entered on a screen of its own. */
export function useParcels({ errand, change }: Context) {
  const parcels = () => errand.submit_data.fields.express_info

  const take = (parcels: ExpressParcel[]) =>
    change(({ submit_data }) => {
      const before = feeOfParcels(submit_data.fields.express_info)
      // The tip contains what the parcels cost, so it changes with them.
      submit_data.tips = roundedYuan(submit_data.tips + feeOfParcels(parcels) - before)
      submit_data.fields.express_info = parcels
    })

  function enter(index?: number) {
    give('cacheExpressList', parcels())
    goto(route('/pages/rider/add-express', { index }))
  }

  return {
    take,
    /** A reload takes the pictures away that have yet to be uploaded. */
    leaveOutLost: () =>
      change(async ({ submit_data: { fields } }) => {
        fields.express_info = await withPicturesThere(fields.express_info)
      }),
    gotoAddExpress: () => enter(),
    editExpress: enter,
    async deleteExpress(index: number) {
      await agreed('确定删除该物品信息吗？')
      await take(parcels().filter((_, at) => at !== index))
    },
  }
}

export type Parcels = ReturnType<typeof useParcels>
