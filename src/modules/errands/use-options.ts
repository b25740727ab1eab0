import { goto } from '@/common/fun'
import { give } from '@/common/hand-over'
import { route } from '@/common/route'
import { agreed } from '@/common/action'
import { same } from '@/common/values'
import { feeText, withFee, type Surcharge, type SurchargeGroup } from '../surcharges'
import type { Context } from './context'
import { feeOfParcels, roundedYuan, type ToolOption } from './options'
import type { ExpressParcel, RiderSkill, SelectRiderInfo } from './records'
import { takeTool, type Errand } from './state'
import type { Pricing } from './use-pricing'

/** The tip contains what the parcels cost, so it changes with them. */
function putParcels(errand: Errand, parcels: ExpressParcel[]) {
  const { submit_data: data } = errand
  const more = feeOfParcels(parcels) - feeOfParcels(data.fields.express_info)
  data.tips = roundedYuan(data.tips + more)
  data.fields.express_info = parcels
}

/** Weight, vehicle, surcharges, parcels and the runner. */
export function useOptions({ errand, change, widgets }: Context, { chooseWeight }: Pricing) {
  const fixedFee = () => feeOfParcels(errand.submit_data.fields.express_info)

  function initCacheExpressList(parcels: ExpressParcel[]) {
    const now = errand.submit_data.fields.express_info
    if (JSON.stringify(parcels) === JSON.stringify(now)) return
    return change(errand => putParcels(errand, parcels))
  }

  function takeRider(errand: Errand, rider: SelectRiderInfo) {
    errand.selectRiderInfo = rider
    errand.checkedRiderSkill = undefined
    errand.submit_data.tips = fixedFee()
    widgets().skills.clearIndex()
    give('selectRiderInfo', rider)
  }

  function initSelectRiderInfo(rider: SelectRiderInfo) {
    if (!same(rider.uid, errand.selectRiderInfo.uid)) return change(now => takeRider(now, rider))
  }

  return {
    fixedFee,
    initCacheExpressList,
    initSelectRiderInfo,
    takeRider,

    openDeliveWeights: () =>
      widgets().weights.init({
        name: 'delive_weights',
        title: '物品重量',
        list: errand.delive_weights.map(weight => ({ ...weight, title1: weight.value })),
      }),
    chooseWeight: (index: number) => change(() => chooseWeight(index)),
    openToolCars: () => widgets().tools.show(errand.tool_cars),
    chooseTool: (tool: ToolOption) => change(errand => takeTool(errand, tool)),
    checkedDiyItem(group: SurchargeGroup, item: Surcharge) {
      if (item.checked) return
      return change(errand => {
        errand.customize_fee = withFee(errand.customize_fee, group, item)
        errand.submit_data.fields.customize_fee = feeText(errand.customize_fee)
      })
    },

    gotoAddExpress: () => goto('/pages/rider/add-express'),
    editExpress: (index: number) => goto(route('/pages/rider/add-express', { index })),
    async deleteExpress(index: number) {
      await agreed('确定删除该物品信息吗？')
      const parcels = errand.submit_data.fields.express_info.filter((_, at) => at !== index)
      give('cacheExpressList', parcels)
      await initCacheExpressList(parcels)
    },

    changeRider: () => goto('/pagesRider/rider-select'),
    closeSelsectRider: () => initSelectRiderInfo({}),
    openRiderSkill: () => widgets().skills.show(),
    checkedSkill: (skill: RiderSkill) =>
      change(errand => {
        errand.checkedRiderSkill = skill
        errand.submit_data.tips = roundedYuan(Number(skill.fee) + fixedFee())
      }),
  }
}
