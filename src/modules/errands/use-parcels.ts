import { agreed } from '@/common/action'
import { goto } from '@/common/fun'
import { give } from '@/common/hand-over'
import { route } from '@/common/route'
import type { Context } from './context'
import type { ExpressParcel } from './records'
import { withPicturesThere } from './use-parcel'

/** The parcels that the runner fetches. Each is entered on a screen of its own. */
export function useParcels({ errand, change }: Context) {
  const take = (parcels: ExpressParcel[]) => change(({ chosen }) => (chosen.parcels = parcels))

  function enter(index?: number) {
    give('cacheExpressList', errand.chosen.parcels)
    goto(route('/pages/rider/add-express', { index }))
  }

  return {
    take,
    /** A reload takes the pictures away that have yet to be uploaded. */
    leaveOutLost: () =>
      change(async ({ chosen }) => {
        chosen.parcels = await withPicturesThere(chosen.parcels)
      }),
    gotoAddExpress: () => enter(),
    editExpress: enter,
    async deleteExpress(index: number) {
      await agreed('确定删除该物品信息吗？')
      await take(errand.chosen.parcels.filter((_, at) => at !== index))
    },
  }
}

export type Parcels = ReturnType<typeof useParcels>
