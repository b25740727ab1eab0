import { is, type Shape } from '@/platform/shape'

/** What the data of a yes must look like. With any other, the call has failed like one without a reply. */
export type ReplyShape = Shape & { isQuiet?: true }

/**
 * For calls that the app can go on without. Data of another shape opens no dialog and ends no step: it
 * counts as a refusal without words, as it does on the silent list. Never for a creation.
 */
export const quiet = (shape: Shape): ReplyShape =>
  Object.assign((data: unknown) => shape(data), { isQuiet: true as const })

/** A yes to a creation stands whatever its data: taken for a failure, it would be sent again. */
export const created = is.anything

/** The server writes a record without fields as an empty list. */
export const noFields = is.list(() => false)

/** A record, or none. */
export const maybe = (fields?: Record<string, Shape>) =>
  is.optional(is.either(is.record(fields), noFields))

/** A list of records, or none. */
export const rows = is.optional(is.list(is.record()))

export const withId = is.record({ id: is.code })
export const withStatus = is.record({ status: is.code })
export const signedUser = is.record({ token: is.text })
export const addressGroups = is.list(is.either(is.record(), is.list(is.record())))
export const pointTree = is.list(is.record({ son: rows }))
export const categoryTree = is.optional(is.list(is.record({ child: rows })))
export const goodsGroups = quiet(is.list(is.record({ goods: rows })))
export const allowance = is.record({ dump_buys: is.code, dump_limit: is.code })
export const couponOffers = quiet(maybe({ new: rows, normal: rows, shop: rows }))
export const orderCoupons = quiet(maybe({ usable: rows, unusable: rows }))
export const surcharges = quiet(maybe({ customize_fee: rows }))
export const pictureLines = maybe({ result: maybe({ words_result: rows }) })
