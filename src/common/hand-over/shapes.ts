import { is, sound, type Check } from '@/platform/shape'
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
const address = record({ area: text, ...contact })
const completed = record({ addressTitle: text, area: text, position: text, ...contact })
const words = optional(text)
const riderPlace = { location: words, formattedAddress: words, addressTitle: words }
const completion = record({ rider: completed, receive: completed })
const pictures = list(record({ shown: text, stored: optional(text) }))
const companyAddress = { company_address: text, company_position: text }
const regions = list(record({ id: code, name: text }))
const terms = record({ limit_count: text, join_condition: list(text), isOpen: flag })
const skills = list(record({ name: text, fee: code }))
const again = record({ id, images: optional(list(text)), fields: optional(record()) })
const errandChoices = record({
  again: optional(again),
  ...{
    values: table(code),
    print: table(code),
    ends: table(record({ area: text, known: optional(completed) })),
  },
  ...{ surcharges: table(record({ name: text, i: code })), parcels: list(parcel) },
  pictures: optional(list(record({ shown: text }))),
  rider: optional(record({ skillList: optional(skills) })),
  proxyShoppingShopInfo: optional(record({ id: code, goodslist: table(record()) })),
})
const answer = either(text, record(), list(either(text, record({ shown: text }))))
const rider = sound.fields({ name: text, skillList: skills })
const checkoutChoices = sound.fields({
  ...{ tab: number, dineWay: record({ fetch_type: code }), table: record({ id: code }) },
  ...{ addresses: table(place), fetchPhone: text, fetchAddress: text, payType: number },
  ...{ times: table(record({ time: code })), ownCoupon: code, remark },
  ...{ surcharges: table(code), storedValue: flag, instantGroup: flag },
})
const feeLines = list(record({ price: code, description: text }))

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
  },

  /** What the operator or a shop says to everybody. */
  operator: {
    fee_rules: either(table(record({ rules: rows })), list(record({ rules: rows }))),
    rider_costs: sound.values(optional(list(record({ subs: rows })))),
    shopImageData: either(text, list(record({ image: text }))),
  },

  /** Orders in the making. They go with the visit, or when the customer signs out. */
  visit: {
    checkoutChoices: sound.values(checkoutChoices),
    errandDrafts: sound.values(errandChoices),
    parcelDrafts: sound.values(parcel),
    selectRiderInfo: rider,
    homeAddress: code,
    leftPlace: record({ place: record(riderPlace), phone: text }),
  },

  /** For another screen, or for the same one after a reload. Goes with the visit, or when somebody else signs in. */
  screen: {
    openUrl: text,
    companyAddress: record(companyAddress),
    paidOrder: code,

    // To the checkout and from it
    remarkInfo: remark,
    feeDetail: sound.fields({
      ...{ roads: record({ tips: rows }), sumRiderFee: code },
      ...{ preinstallAddress: record(), selfSendRidefeeRules: text },
    }),

    // From a screen to itself, across a reload
    topUpChoice: sound.values(code),
    outsideTopUp: sound.values(code),
    clubCorrections: sound.values(
      record({
        ...{ name: optional(text), intro: optional(text), tags: optional(list(text)) },
        ...{ wall: optional(pictures), terms: optional(terms) },
      }),
    ),
    deliveryCorrections: sound.values(
      record({
        showInput: flag,
        place: record({ address: text, position: text }),
        contact: record(contact),
      }),
    ),
    addressCorrections: sound.values(address),
    profileCorrections: sound.values(record({ nick_name: code, gender: code, avatar: text })),
    redPacketShared: sound.values(flag),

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
    cacheExpressList: list(parcel),
  },

  /** Is being written. Goes as soon as the customer signs out: the next to open the form is a visitor. */
  writer: {
    complaintDrafts: sound.values(
      record({ phone: text, target: text, type: text, contents: text, pictures }),
    ),
    refundDrafts: sound.values(record({ explanation: text })),
    reviewDrafts: sound.values(
      record({
        ...{ match_score: number, service_score: number },
        ...{ comment: text, shown: text, tags: list(text), pictures },
      }),
    ),
    enterpriseDrafts: sound.values(
      record({
        ...{ name: text, logo: text, license: text, size: number },
        ...{ sub_industry_ids: text, company_intro: text, company_trade: text },
        ...{ company_address: text, company_position: text },
      }),
    ),
    smsLogins: sound.values(record({ phone: text, next: number })),
    identityDrafts: sound.values(record({ realname: text, phone: text })),
    cashOutDrafts: sound.values(
      record({ amount: code, account: text, realname: text, remarks: text }),
    ),
    withdrawalDrafts: sound.values(
      record({
        ...{ amount: code, remark: text },
        payee: optional(record({ real_name: text, alipay_account: text, pay_image: text })),
      }),
    ),
    exchangeDrafts: sound.values(record({ phone: text, address: text, remark: text })),
    postDrafts: sound.values(
      record({
        ...{ answers: table(answer), tags: list(text), user_name: text },
        ...{ publish_day: code, top_day: code },
      }),
    ),
    commentDrafts: sound.values(record({ text, sent: optional(record({ text, times: number })) })),
    feedbackDrafts: sound.values(
      record({ checkIndex: number, phone: text, content: text, pictures }),
    ),
    partnerDrafts: sound.values(
      record({
        ...{ name: text, mobile: text, gender: number, content: text, address: text },
        region: regions,
      }),
    ),
    driveSubmitData: sound.values(
      record({
        ...{ phone: text, agency_mark: code, zone_id: code },
        ...{ live_zone: regions, home_town: regions },
        ...{ real_name: text, id_card: text, id_card_image_front: text, id_card_image_back: text },
        ...{ emergency_name: text, emergency_phone: text, emergency_relationship: text },
        ...{ driver_license_front: text, driver_license_back: text, driver_license_no: text },
        ...{ quasi_type: text, first_license_date: text },
      }),
    ),
    visitDrafts: sound.values(record({ remarks: text, pictures })),
    clubDrafts: sound.values(
      record({
        ...{ name: text, intro: text, icon: pictures, wall: pictures, tags: list(text), terms },
        cate: optional(record({ id: code, name: text })),
      }),
    ),
    memberDrafts: sound.values(record({ name: text, phone: text, grade: text, number: text })),
    activityDrafts: sound.values(
      record({
        ...{ name: text, intro: text, pictures, tags: list(text), asked: list(text) },
        times: record({ deadline: text, begin: text, end: text }),
      }),
    ),
    addressDrafts: sound.values(address),
  },

  /** Goes when somebody else signs in. */
  customer: {
    untoldDraw: record({ result: optional(record()) }),
    runPerfectAddress: sound.values(completion),
    companyAddressInfo: sound.values(record({ ...companyAddress, company_address_detail: text })),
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
