import { is, isRecord, readable, type Check, type Shape } from '@/platform/shape'
import {
  either,
  isEmpty,
  list,
  maybe,
  optional,
  quiet,
  record,
  rows,
  sentCount,
  text,
  words,
  zoneId,
} from './reading'

/** A successful creation counts whatever its data: if it looked failed, it would be sent again. */
export const created = is.anything
/** The same where the reply tells what came of it. Without that, it is null. */
export const createdRecord: Check = {
  keep: value => (isRecord(value) && !isEmpty(value) ? value : null),
}

/** The server writes a record without fields as an empty list. */
const noFields = is.list(() => false)

/** A sum of money, which the server may write as text. */
export const amount: Shape = value => is.code(value) && value !== '' && !Number.isNaN(Number(value))

export const withId = record({ id: is.code })
/** A record that the server has lost may come empty. */
export const maybeWithId = maybe({ id: is.code })
/** A page of a list that lies one level deeper in the reply. */
export const rowsWithin = maybe({ data: rows })
export const marketConfig = maybe({
  exchange: maybe({ once_task_config: maybe(), day_task_config: rows }),
})
export const profile = maybe({ zone_id: zoneId })
export const signedUser = record({ token: is.text, zone_id: zoneId })
const savedAddress = {
  ...{ name: words, phone: words, remarks: words },
  ...{ area: words, content: words, addition_text: words },
}
const address = record(savedAddress)
export const defaultAddress = maybe(savedAddress)
export const addresses = optional(list(address))
export const addressGroups = list(either(address, list(address)))
export const recognisedAddress = maybe({
  info: maybe({ name: words, phone: words, address: words, detail: words }),
  list: rows,
})
export const pointTree = optional(list(record({ son: rows })))
export const categoryTree = optional(list(record({ child: rows })))
export const goodsGroups = quiet(optional(list(record({ goods: rows }))))
export const foundGoods = optional(list(record({ shop: record() })))
export const groupMeals = optional(list(record({ good: record() })))
export const groupMealShops = optional(list(record({ groupon_goods: groupMeals })))
/** The count of a customer who has bought nothing yet may be null. */
export const allowance = record({ dump_buys: optional(is.code), dump_limit: is.code })
export const couponOffers = quiet(maybe({ new: rows, normal: rows, shop: rows }))
export const couponBatches = quiet(
  optional(list(record({ id: is.code, coupon: record(), open_hours: rows }))),
)
export const orderCoupons = quiet(maybe({ usable: rows, unusable: rows }))
export const membership = record({
  balance: maybe(),
  config: record({ coupon_configs: rows, configs: rows }),
  shop: maybe(),
})
const delivery = { name: words, phone: words, address: words }
export const order = record({ status: is.code, shops: rows, ...delivery })
/** Nothing of an order may be lost on the way into the next. */
export const orderCopy = is.record({
  shops: is.list(is.record({ shop_info: is.record(), goods: is.rows })),
})
export const refundedParts = optional(list(record({ goods: rows })))
export const surcharges = quiet(maybe({ customize_fee: rows }))
/** For a call that also changes the list that it gives: nobody reads the data of a change. */
export const rowsOrChange = either(rows, data => !Array.isArray(data))
export const payPackages = optional(list(record({ money: amount })))
export const pictureLines = maybe({
  result: maybe({ words_result: optional(list(record({ words: text }))) }),
})
const mayBeText = optional(text)
export const texts = optional(list(text))
export const walletCoupons = optional(
  list(record({ limits: rows, excepts: rows, use_scope: texts, time_open_hours: rows })),
)
export const expandableCoupons = optional(list(record({ id: is.code })))
export const groupCard = maybe({
  group_chat_tags: mayBeText,
  group_chat_avatar: mayBeText,
  group_chat_qrcode: mayBeText,
  group_top_background: mayBeText,
  group_bottom_background: mayBeText,
})
export const withdrawals = quiet(record({ data: rows }))
export const campusBalance = quiet(
  maybe({ amount: optional(is.code), out_amounts: optional(is.code) }),
)
export const campusChanges = quiet(rows)
export const streakRewards = maybe({
  continuity_config: optional(list(record({ logs: rows, coupons: rows }))),
})
export const savingsCard = record({
  coupon_config: rows,
  card_config: optional(list(record({ id: is.code, coupons: rows }))),
})
/** An agreement or the rules of a campaign. */
export const ruleText = maybe({
  content: mayBeText,
  user_protocol: mayBeText,
  protocol_active: mayBeText,
  rules: mayBeText,
})
export const levelRights = maybe({ level: maybe() })
export const levelConfig = maybe({ rules: mayBeText, configs: rows })
export const topUpConfig = maybe({
  recharge_config: optional(list(record({ id: is.code, give_coupons: rows }))),
  protocol_recharge: mayBeText,
  protocol_active: mayBeText,
})
export const feedback = maybe({ dispose_contents: mayBeText })
export const article = maybe({ title: mayBeText, content: mayBeText })
export const helpCategories = optional(list(record({ items: rows })))
export const noticeTerms = maybe({
  subscribe_info: maybe(),
  config: maybe(),
  template_id: texts,
})
const isLine = (type: unknown) => type === 'separate' || type === 'bgSeparate'
/** A field of a form. What only divides fields needs no name. */
const formItem = either(
  record({ type: is.text, form_name: is.text }),
  record({ type: isLine, form_name: { keep: name => name ?? '' } }),
)
/** A list that counts only as a whole. */
const whole = (row: Check): Check => ({
  keep(value) {
    const kept = readable(value, list(row)) as unknown[] | undefined
    return kept && sentCount(kept) === kept.length ? kept : undefined
  },
})
// An errand that lacks one of its fields or fixed values could not be ordered as the operator wants it.
const formRows = optional(whole(formItem))
/** Where an operator has fixed nothing, the list may come as an empty record. */
const fixedValues: Check = { keep: value => (isEmpty(value) ? [] : readable(value, is.rows)) }
export const errandType = record({
  id: is.code,
  kind: is.text,
  forms: formRows,
  fields_parsed: fixedValues,
})
export const errandKinds = optional(
  list(record({ kind: is.text, list: optional(list(errandType)) })),
)
export const errandOrder = record({
  id: is.code,
  status: is.code,
  kind: is.text,
  fields: maybe({ ...delivery, ride_name: words, ride_phone: words, ride_address: words }),
})
export const errandOrders = optional(list(errandOrder))
export const errandPrice = record({ actual: amount, literal: rows })
export const goodsPrice = record({ total: amount })
const riderProfile = maybe({
  realname: mayBeText,
  field1: mayBeText,
  background_image: mayBeText,
  bio: mayBeText,
  rider_service_tags: texts,
  skills: optional(list(record({ name: text, fee: is.code }))),
  photos: texts,
})
export const nearbyRiders = optional(
  list(
    record({
      uid: is.code,
      rider: maybe({ position: mayBeText }),
      profile: riderProfile,
    }),
  ),
)
export const riderRoute = record({
  status: is.code,
  route_points: optional(list(list(is.code))),
  shop_position: mayBeText,
  buyer_position: mayBeText,
  rider_position: mayBeText,
})
export const riderPage = maybe({ rider: maybe({ user_id: is.code, profile: riderProfile }) })

const withGoods = { good: record({ id: is.code }) }
export const bargainPage = maybe({ data: optional(list(record(withGoods))) })
export const bargainTask = record({ id: is.code, ...withGoods, members: rows })

const itemFields = { images_array: texts, remark: mayBeText, description: mayBeText }
/** An item that is gone comes empty. */
export const exchangeItem = either(noFields, optional(record(itemFields)))
export const exchangeItems = maybe({ data: optional(list(record(itemFields))) })
const logFields = { id: is.code, exchange_info: maybe() }
export const exchangeLog = maybe(logFields)
export const exchangeLogs = maybe({ data: optional(list(record(logFields))) })
/** Posts are written by strangers. One that can't be read must not hide the others. */
export const anyRows = optional(is.list())
export const postType = record({
  id: is.code,
  forms: optional(list(record({ id: is.code, assembly: formItem }))),
  publish_fee: rows,
  top_fee: rows,
  tags_text: texts,
  tags_array: texts,
})
export const hotWords = quiet(maybe({ hot_keys: texts }))
const entries = optional(is.list())
export const changedPost = record({ info: record({ zans: entries, comments: entries }) })
/** A board without some of its types, notices or banners is still a board. */
export const boardIndex = quiet(maybe())
export const postTypes = quiet(
  optional(list(record({ id: is.code, name: mayBeText, image: mayBeText }))),
)
export const rowsWithId = optional(list(withId))
export const club = record({
  id: is.code,
  background_images: texts,
  tags: texts,
  join_condition: texts,
})
export const clubs = optional(list(club))
