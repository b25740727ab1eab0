import { is, rows, type Shape } from '@/platform/shape'

/** The shape of a successful reply's data. Data that doesn't fit is treated like a network failure. */
export type ReplyShape = Shape & { isQuiet?: true }

/**
 * For calls that the app can do without. Malformed data then opens no dialog and throws nothing: it
 * becomes a refusal without a message, as for `silentEndpoints`. Never use it for a call that
 * creates something.
 */
export const quiet = (shape: Shape): ReplyShape =>
  Object.assign((data: unknown) => shape(data), { isQuiet: true as const })

/** A successful creation counts whatever its data: if it looked failed, it would be sent again. */
export const created = is.anything

/** The server writes a record without fields as an empty list. */
export const noFields = is.list(() => false)

/** A record that may be missing or empty. */
export const maybe = (fields?: Record<string, Shape>) =>
  is.optional(is.either(is.record(fields), noFields))

export { rows }

/** A sum of money, which the server may write as text. */
export const amount: Shape = value => is.code(value) && value !== '' && !Number.isNaN(Number(value))

export const withId = is.record({ id: is.code })
/** A record that the server has lost may come empty. */
export const maybeWithId = maybe({ id: is.code })
/** A page of a list that lies one level deeper in the reply. */
export const rowsWithin = maybe({ data: rows })
export const marketConfig = maybe({
  exchange: maybe({ once_task_config: maybe(), day_task_config: rows }),
})
export const signedUser = is.record({ token: is.text })
export const addressGroups = is.list(is.either(is.record(), is.list(is.record())))
export const pointTree = is.list(is.record({ son: rows }))
export const categoryTree = is.optional(is.list(is.record({ child: rows })))
export const goodsGroups = quiet(is.list(is.record({ goods: rows })))
export const foundGoods = is.optional(is.list(is.record({ shop: is.record() })))
export const groupMeals = is.optional(is.list(is.record({ good: is.record() })))
export const groupMealShops = is.optional(is.list(is.record({ groupon_goods: groupMeals })))
/** The count of a customer who has bought nothing yet may be null. */
export const allowance = is.record({ dump_buys: is.optional(is.code), dump_limit: is.code })
export const couponOffers = quiet(maybe({ new: rows, normal: rows, shop: rows }))
export const couponBatches = quiet(
  is.optional(is.list(is.record({ id: is.code, coupon: is.record(), open_hours: rows }))),
)
export const orderCoupons = quiet(maybe({ usable: rows, unusable: rows }))
export const membership = is.record({
  balance: maybe(),
  config: is.record({ coupon_configs: rows, configs: rows }),
  shop: maybe(),
})
export const orderCopy = is.record({
  shops: is.list(is.record({ shop_info: is.record(), goods: rows })),
})
export const refundedParts = is.optional(is.list(is.record({ goods: rows })))
export const surcharges = quiet(maybe({ customize_fee: rows }))
/** For a call that also changes the list that it gives: nobody reads the data of a change. */
export const rowsOrChange: ReplyShape = data => !Array.isArray(data) || rows(data)
export const payPackages = is.optional(is.list(is.record({ money: amount })))
export const pictureLines = maybe({ result: maybe({ words_result: rows }) })
const mayBeText = is.optional(is.text)
export const texts = is.optional(is.list(is.text))
export const walletCoupons = is.optional(
  is.list(is.record({ limits: rows, excepts: rows, use_scope: texts, time_open_hours: rows })),
)
export const expandableCoupons = is.optional(is.list(is.record({ id: is.code })))
export const groupCard = maybe({
  group_chat_tags: mayBeText,
  group_chat_avatar: mayBeText,
  group_chat_qrcode: mayBeText,
  group_top_background: mayBeText,
  group_bottom_background: mayBeText,
})
/** Without its rows, a page must not pass for the end of the list. */
export const withdrawals = quiet(is.record({ data: is.list(is.record()) }))
export const campusBalance = quiet(
  maybe({ amount: is.optional(is.code), out_amounts: is.optional(is.code) }),
)
export const campusChanges = quiet(is.list(is.record()))
export const streakRewards = maybe({
  continuity_config: is.optional(is.list(is.record({ logs: rows, coupons: rows }))),
})
export const savingsCard = is.record({
  coupon_config: rows,
  card_config: is.optional(is.list(is.record({ id: is.code, coupons: rows }))),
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
  recharge_config: is.optional(is.list(is.record({ id: is.code, give_coupons: rows }))),
  protocol_recharge: mayBeText,
  protocol_active: mayBeText,
})
export const feedback = maybe({ dispose_contents: mayBeText })
export const article = maybe({ title: mayBeText, content: mayBeText })
export const helpCategories = is.optional(is.list(is.record({ items: rows })))
export const noticeTerms = maybe({
  subscribe_info: maybe(),
  config: maybe(),
  template_id: is.optional(is.list(is.text)),
})
const formRows = is.optional(is.list(is.record({ type: is.text, form_name: is.text })))
export const errandType = is.record({ id: is.code, kind: is.text, forms: formRows })
export const errandKinds = is.optional(
  is.list(is.record({ kind: is.text, list: is.optional(is.list(errandType)) })),
)
export const errandOrder = is.record({ id: is.code, status: is.code, kind: is.text })
export const errandOrders = is.optional(is.list(errandOrder))
export const errandPrice = is.record({ actual: amount, literal: rows })
export const goodsPrice = is.record({ total: amount })
const riderProfile = maybe({
  realname: mayBeText,
  field1: mayBeText,
  background_image: mayBeText,
  bio: mayBeText,
  rider_service_tags: texts,
  skills: is.optional(is.list(is.record({ name: is.text, fee: is.code }))),
  photos: texts,
})
export const nearbyRiders = is.optional(
  is.list(
    is.record({
      uid: is.code,
      rider: maybe({ position: mayBeText }),
      profile: riderProfile,
    }),
  ),
)
export const riderRoute = is.record({
  status: is.code,
  route_points: is.optional(is.list(is.list(is.code))),
  shop_position: mayBeText,
  buyer_position: mayBeText,
  rider_position: mayBeText,
})
export const riderPage = maybe({ rider: maybe({ user_id: is.code, profile: riderProfile }) })

const withGoods = { good: is.record({ id: is.code }) }
export const bargainPage = maybe({ data: is.optional(is.list(is.record(withGoods))) })
export const bargainTask = is.record({ id: is.code, ...withGoods, members: rows })

const itemFields = { images_array: texts, remark: mayBeText, description: mayBeText }
export const exchangeItem = maybe(itemFields)
export const exchangeItems = maybe({ data: is.optional(is.list(is.record(itemFields))) })
const logFields = { id: is.code, exchange_info: maybe() }
export const exchangeLog = maybe(logFields)
export const exchangeLogs = maybe({ data: is.optional(is.list(is.record(logFields))) })
/** Posts are written by strangers. One that can't be read must not hide the others. */
export const anyRows = is.optional(is.list())
export const postType = is.record({
  id: is.code,
  forms: is.optional(
    is.list(is.record({ id: is.code, assembly: is.record({ type: is.text, form_name: is.text }) })),
  ),
  publish_fee: rows,
  top_fee: rows,
  tags_text: texts,
  tags_array: texts,
})
export const hotWords = quiet(maybe({ hot_keys: texts }))
const entries = is.optional(is.list())
export const changedPost = is.record({ info: is.record({ zans: entries, comments: entries }) })
/** A board without some of its types, notices or banners is still a board. */
export const boardIndex = quiet(maybe())
export const postTypes = quiet(
  is.optional(is.list(is.record({ id: is.code, name: mayBeText, image: mayBeText }))),
)
export const rowsWithId = is.optional(is.list(withId))
export const club = is.record({
  id: is.code,
  background_images: texts,
  tags: texts,
  join_condition: texts,
})
export const clubs = is.optional(is.list(club))
