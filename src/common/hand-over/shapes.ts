import { is, readable, sound, type Check } from '@/platform/shape'
import type { Stored } from '@/platform/storage'
import type { HandOvers } from '.'

const { anything, code, either, flag, id, list, number, optional, record, rows, table, text } = is

/** Hand-overs lie in the same storage as everything else, so none may have a key of `Stored`. */
type Shapes = Record<keyof HandOvers, Check> & Partial<Record<keyof Stored, never>>

const remark = record({ textRemark: optional(text) })
const order = record({ id: code, shops: list(record({ shop_info: record() })) })
const refundListParams = record({ id, shopId: id })
const errand = record({ id, actual: code, fields: record() })

const parcel = record({
  expressSitesItem: record({ name: text }),
  pickupCode: text,
  mobileNumber: text,
  priceRuleItem: record(),
  imageList: list(text),
})
const place = record({ area: text, position: text })
const contact = { content: text, name: text, phone: text }
const completed = record({ addressTitle: text, area: text, position: text, ...contact })
const words = optional(text)
const completion = record({ rider: completed, receive: completed })
const pictures = sound.entries(record({ shown: text, stored: optional(text) }))
const regions = list(record({ id: code, name: text }))
const terms = record({ limit_count: text, join_condition: list(text), isOpen: flag })
const skills = list(record({ name: text, fee: code }))
const again = record({ id, images: optional(list(text)), fields: optional(record()) })
const answer = either(text, record(), list(either(text, record({ shown: text }))))
const rider = sound.fields({ name: text, skillList: skills })
const feeLines = list(record({ price: code, description: text }))

/**
 * What customers enter, by what it is for. `useEntered` holds it against the blank form, so only those
 * fields stand here of which the blank doesn't tell all, such as what is in a list.
 */
const entered = (fields?: Record<string, Check>) =>
  sound.values(fields ? sound.fields(fields) : anything)

const home = record({ title: text, location: text, addressId: optional(code) })
/** A former build has stored a saved address by its id alone. */
const homePlace: Check = {
  keep: value =>
    code(value) ? { title: '', location: '', addressId: value } : readable(value, home),
}

/** The shape of each hand-over, under the name of its owner. */
const shapesOf = {
  /** Scanned, opened or chosen by a visitor, perhaps. It goes with the visit, but outlasts their sign-in. */
  visitor: {
    scene: code,
    extraData: anything,
    outsideOrder: record({ payment: record(), payer: optional(text) }),
    seats: list(record({ shop_id: id, table_id: id, since: number })),
    preAddressCodeShopId: id,
    limitTimestamp: code,
    limitOrder: text,
  },

  /** What the operator or a shop says to everybody. */
  operator: {
    fee_rules: either(table(record({ rules: rows })), list(record({ rules: rows }))),
    rider_costs: sound.values(optional(list(record({ subs: rows })))),
    shopImageData: either(text, list(record({ image: text }))),
  },

  /** Orders in the making. They go with the visit, or when the customer signs out. */
  visit: {
    checkoutChoices: entered({
      ...{ tab: number, dineWay: record({ fetch_type: code }), table: record({ id: code }) },
      ...{ addresses: sound.values(place), fetchPhone: text, fetchAddress: text, payType: number },
      ...{ times: sound.values(record({ time: code })), ownCoupon: code, remark },
      ...{ surcharges: sound.values(code), storedValue: flag, instantGroup: flag },
    }),
    errandDrafts: entered({
      ...{ again, values: sound.values(code), print: sound.values(code), parcels: list(parcel) },
      ends: sound.values(
        record({
          place: optional(record({ area: words, position: words })),
          typed: optional(table(text)),
        }),
      ),
      surcharges: sound.values(record({ name: text, i: code })),
      gone: list(text),
      ...{ pictures, rider: record({ skillList: optional(skills) }) },
      proxyShoppingShopInfo: record({ id: code, goodslist: table(record()) }),
    }),
    parcelDrafts: entered({ imageList: list(text) }),
    selectRiderInfo: rider,
    homeAddress: homePlace,
  },

  /** For another screen, or for the same one after a reload. Goes with the visit, or when somebody else signs in. */
  screen: {
    openUrl: text,
    companyAddress: record({ company_address: text, company_position: text }),
    paidOrder: code,

    // To the checkout and from it
    remarkInfo: remark,
    feeDetail: sound.fields({
      ...{ roads: record({ tips: rows }), sumRiderFee: code },
      ...{ preinstallAddress: record(), selfSendRidefeeRules: text },
    }),

    // From a screen to itself, across a reload
    topUpChoice: entered(),
    outsideTopUp: entered(),
    clubCorrections: entered({ name: text, intro: text, tags: list(text), wall: pictures, terms }),
    deliveryCorrections: entered({ contact: sound.fields(contact) }),
    addressCorrections: entered(),
    profileCorrections: entered(),
    redPacketShared: entered(),

    // From an order
    orderInfo: order,
    refundListParams,
    shopInfo: record({ shop_info: record({ id: code }) }),
    complaintInfo: record(),

    // Errands
    rider_orderInfo: errand,
    rider_fees: record({ literal: rows }),
    rider_detail_list: feeLines,
    rider_detail_list1: feeLines,
    riderImagesInfo: record({ related_id: id, images: list(text) }),
    again_order: again,
    shownAddress: table(text),
    riderErrand: record({ id: optional(code), of: optional(code) }),
    cacheExpressList: list(parcel),
  },

  /** Is being written. Goes as soon as the customer signs out: the next to open the form is a visitor. */
  writer: {
    complaintDrafts: entered({ pictures }),
    refundDrafts: entered(),
    reviewDrafts: entered({ tags: list(text), pictures }),
    enterpriseDrafts: entered(),
    smsLogins: entered(),
    identityDrafts: entered(),
    cashOutDrafts: entered(),
    withdrawalDrafts: entered({
      payee: record({ real_name: text, alipay_account: text, pay_image: text }),
    }),
    exchangeDrafts: entered(),
    postDrafts: entered({ answers: sound.values(answer), tags: list(text) }),
    commentDrafts: entered({ sent: record({ text, times: number }) }),
    feedbackDrafts: entered({ pictures }),
    partnerDrafts: entered({ region: regions }),
    driveSubmitData: entered({ live_zone: regions, home_town: regions }),
    visitDrafts: entered({ pictures }),
    clubDrafts: entered({
      ...{ icon: pictures, wall: pictures, tags: list(text), terms },
      cate: record({ id: code, name: text }),
    }),
    memberDrafts: entered(),
    activityDrafts: entered({ pictures, tags: list(text), asked: list(text) }),
    addressDrafts: entered(),
  },

  /** Goes when somebody else signs in. */
  customer: {
    untoldDraw: record({ result: optional(record()) }),
    runPerfectAddress: sound.values(completion),
    companyAddressInfo: entered(),
  },
} satisfies Record<string, Partial<Record<keyof HandOvers, Check>>>

export const handOverShapes: Shapes = {
  ...shapesOf.visitor,
  ...shapesOf.operator,
  ...shapesOf.visit,
  ...shapesOf.screen,
  ...shapesOf.writer,
  ...shapesOf.customer,
}

export const handOversOf = (owner: keyof typeof shapesOf) =>
  Object.keys(shapesOf[owner]) as (keyof HandOvers)[]
