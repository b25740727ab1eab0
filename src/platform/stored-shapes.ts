import { readPoint } from './map-view/point'
import { is, sound, type Check, type Shape } from './shape'
import type { Stored } from './storage'

const { code, either, flag, id, list, number, optional, record, rows, table, text } = is

/** A server sends an empty text or an empty list for what it doesn't have. */
const blank = optional(value => value === '' || (Array.isArray(value) && !value.length))
const maybe = (shape: Shape) => either(blank, shape)
const words = optional(text)

/** `fetch` throws on some characters in a header, so only printable ASCII is accepted. */
const fitsHeader = (value: unknown) => code(value) && /^[ -~]*$/.test(String(value))

/** Servers write 0 where there is no zone, also as a text. */
const zone: Shape = value => id(value) && Number(value) > 0

const position = (value: unknown) => text(value) && Boolean(readPoint(value as string))

const hours = maybe(list(record({ start_at: text, end_at: text })))
const point = record({ open_hours: hours, son: optional(list(record({ open_hours: hours }))) })
const choice = record({ pid: optional(code), sid: optional(code) })

const typed = optional(code)
const contact = { phone: typed, content: typed, addition_text: typed }
const presetAddress = record({ ...contact, position: text, name: typed })
const usedPoint = { ...contact, pid: code, userName: typed, gender: typed }

const line = record({
  id: code,
  count: number,
  cPrice: code,
  image: words,
  specs: list(record()),
  tastes: either(maybe(table(record())), rows),
  good_groups: maybe(table(list(record({ group_items: list(record()) })))),
  buyMoreDiscount: maybe(record({ discount_rules: rows })),
  local_group_fetch_type: maybe(list()),
})
const cart = record({
  id: code,
  cPrice: code,
  goodslist: table(line),
  break: maybe(record({ rules: rows })),
  special_goods: optional(list()),
  requires: rows,
  tags: maybe(list(record())),
  required_cate_goods: maybe(table(list(record()))),
  packfee_scenes: either(words, list()),
})

/**
 * The shape of each stored value, under the name of its owner, who decides when the value goes. The
 * shapes are kept here, not in the modules that use the values, because some values are read before
 * those modules load.
 */
const shapesOf = {
  /** Stays, whoever signs in. */
  phone: {
    appId: text,
    dnu: text,
    toldZone: id,
    provider: number,
    differenceTime: number,
    locale: text,
    is_debug: flag,
    isOpenDebug: flag,
    debugInfo: record({ appId: words, userInfo: maybe(record()) }),
    userInfo: sound.fields(
      { zone_id: zone, nick_name: code, avatar_url: text, mobile: code },
      record({ token: optional(fitsHeader) }),
    ),
    market_invite_uid: id,

    getGeoKeyTime: number,
    weatherInfo: record({ reporttime: number }),

    hideTuiJIan: flag,
    cacheDateStamp: number,
    cacheOpenCouponNum: number,
    noticeTypeShow: record(),
    broadcastIndex: number,
    appGetLocation: flag,
    appChooseImage: flag,
    appChooseLocation: flag,
    appMakePhoneCall: flag,
  },

  /** Goes at the next launch, and is the tab's own. */
  run: {
    isOnLaunch: flag,
    isShare: flag,
    changeToken: flag,
    showTokenLose: flag,
    jumpCloseOrder: text,
    isMyAddress: flag,
    wmLocationTitle: text,
    getAddressParams: record(),
    cacheShopsOpenCouponWindow: record(),
  },

  /** Replaced as the operator's records load. */
  operator: {
    auth_id: code,
    agency: sound.fields({
      about_logo: text,
      about_qrcode: text,
      about_title: text,
      about_desc: text,
    }),
    isAudit: flag,
    zoneListMode: text,
    zone_count: code,
    showCooperation: either(code, flag),
    qrcodeRule: text,
    diyConfigId: code,
    defaultZoneId: zone,
    ossHost: text,
    ossDownDomain: text,
    miniInfoImgs: sound.values(text),
    share_title: text,
    share_img: text,
    geoKeyInfo: record(),
    campusSetting: record(),
    campusBlackList: sound.entries(record({ uid: code })),
    faceList: sound.entries(text),
  },

  /** Goes with the visit. */
  visit: {
    visitor: code,
    visitedZone: id,
    isUpdateOffered: flag,
    absence: record({ since: number, open: list(text) }),
    mapPin: record({
      location: position,
      at: number,
      addressTitle: words,
      formattedAddress: words,
      phone: optional(position),
    }),
  },

  /**
   * Where the customer is. Replaced as another zone loads, or kept for each zone. A tab has it of its own,
   * and begins with what another one has stored last.
   */
  zone: {
    userLocation: position,
    lastFix: record({ location: position, at: number }),
    locationFormattedAddress: text,
    riderLocationInfo: record({ location: text, formattedAddress: text, addressTitle: text }),
    zone_id: zone,
    zoneInfo: sound.fields(
      { site_logo: text, loading_logo: text, coordinate: text },
      record({ zone_id: optional(id) }),
    ),
    settings: sound.fields({
      od_allow_tips: text,
      enter_content: text,
      enter_image: text,
      enter_link: text,
      group_chat_tags: text,
      group_chat_avatar: text,
      group_chat_qrcode: text,
      buyer_shop_navs: sound.entries(record()),
      reserve_order_time_list: sound.entries(record()),
      wm_delivery_address: sound.entries(point),
      run_delivery_address: sound.entries(point),
      order_default_address_pos: list(),
      run_default_address_pos: list(),
      run_default_fetch_address_pos: list(),
    }),
    changeZoneTime: number,
    zonePosition: record({
      zone_id: optional(id),
      location: text,
      own: text,
      isChosen: optional(flag),
    }),
    tabbarList: list(
      record({
        field_name: words,
        url: words,
        router: words,
        logo_init: words,
        logo_select: words,
      }),
    ),
    customNavbarStyleApi: record({ colors: list(text), image: words }),
    zarvoSceneInfo: sound.fields({ zone_id: id }, table(text)),
    // Many zones want a delivery point from visitors too, before anybody signs in.
    wmCurUsedAddressInfo: sound.values(choice),
    cacheCurZoneUsedAddressObj: choice,
  },

  /** Goes when somebody else signs in. */
  customer: {
    recordsOf: code,
    orderZone: id,
    shoppingCart: sound.entries(cart),
    shoppingCartProxy: sound.entries(cart),
    dealCart: sound.entries(cart),
    orderedDeals: list(code),
    shoppingCartCount: number,
    curShop: code,
    wmUsedPreAddressList: sound.entries(record(usedPoint)),
    runDeliveryAddress: sound.entries(
      record({ ...usedPoint, son: optional(list(record(usedPoint))) }),
    ),
    runComfirmAddressId: choice,
    orderPresetList: sound.entries(presetAddress),
    runPresetList: sound.entries(presetAddress),
    runFetchPresetList: sound.entries(presetAddress),
    fetchPhone: code,
    lastAddress: code,
    calcPriceTime: number,
    unansweredRequests: sound.values(either(number, record({ at: number, held: words }))),
    placedOrder: record({ kind: text, id }),
    awaitedPayments: list(
      record({ kind: text, of: text, extra: words, before: words, total: words, at: number }),
    ),
    chatOutbox: sound.entries(
      record({ uid: code, group_id: code, uuid: text, messageType: text, date: number }),
    ),
    chatDrafts: sound.values(text),
    historyhSearchWords: text,
    historyOrderRemark: text,
    emergencyContactPhone: text,
  },
} satisfies Record<string, Partial<Record<keyof Stored, Check>>>

export const storedShapes: Record<keyof Stored, Check> = {
  ...shapesOf.phone,
  ...shapesOf.run,
  ...shapesOf.operator,
  ...shapesOf.visit,
  ...shapesOf.zone,
  ...shapesOf.customer,
}

export const valuesOf = (owner: keyof typeof shapesOf) =>
  Object.keys(shapesOf[owner]) as (keyof Stored)[]
