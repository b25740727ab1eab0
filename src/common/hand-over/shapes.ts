import { is, rows, type Check } from '@/platform/shape'
import type { Stored } from '@/platform/storage'
import type { HandOvers } from '.'

const { anything, code, either, id, list, optional, record, text } = is

/** Hand-overs lie in the same storage as everything else, so none may have a key of `Stored`. */
type Shapes = Record<keyof HandOvers, Check> & Partial<Record<keyof Stored, never>>

const remark = record({ textRemark: optional(text) })
const roads = record({ tips: rows })
const order = record({ id: code, shops: list(record({ shop_info: record() })) })
const refundListParams = record({ id, shopId: id })

export const handOverShapes: Shapes = {
  openUrl: text,
  preAddressCodeShopId: id,
  scene: code,
  extraData: anything,

  // To the checkout
  table_id: id,
  limitTimestamp: code,
  selectRiderInfo: record(),

  // From the checkout
  remarkInfo: remark,
  roads,
  sumRiderFee: code,
  preinstallAddress: record(),
  selfSendRidefeeRules: text,

  // From a screen to itself, across a reload
  remarkDraft: record({ remark }),
  feeDetail: record({ roads: optional(roads) }),
  refundForm: record({ order: optional(order), draft: record({ explanation: text }) }),
  refundRecords: record({ order: optional(refundListParams) }),

  // From an order
  orderInfo: order,
  refundListParams,
  shopInfo: record({ shop_info: record({ id: code }) }),
  complaintInfo: anything,

  // From a shop
  shopImageData: either(text, list(record({ image: text }))),

  // Errands
  rider_orderInfo: anything,
  cacheExpressList: anything,
  runPerfectAddress: anything,
}
