/*
 * Lets customers delete an errand, replace its pictures or change its address, as far as its
 * progress allows. Progress is worked out from the errand and the present time at each call, and
 * the changes are written straight into the errand's record.
 */
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { sentPictures } from '../uploads/records'
import { ownErrand } from './own'
import { statusOf } from './progress'
import { hasPlace, isDriving, metresOf } from './way'

/** The caller's errand, if its runner is not on the way to the customer yet. */
function open(call: Call, refusal: string) {
  const errand = ownErrand(call)
  const status = statusOf(errand, call.operator.now())
  // Below 25 the errand can change, at exactly 25 the caller's own refusal is given, and above
  // that it counts as over.
  return status < 25 ? errand : refuse(status === 25 ? refusal : '订单已结束，无法修改')
}

export const changes = {
  '/run/delete': call => {
    const errand = ownErrand(call)
    if (statusOf(errand, call.operator.now()) < 30) refuse('订单还在进行中，无法删除')
    errand.isDeleted = true
  },

  '/run/images': call => {
    const errand = open(call, '骑手已在配送途中，无法修改图片')
    errand.images = sentPictures(call, errand.images)
  },

  /** What is sent goes to the other end, everything else to the customer. */
  '/run/changeAddress': call => {
    const errand = open(call, '骑手已在配送途中，请直接联系骑手')
    const { type } = errand.priced
    const { name = '', phone = '', address = '', position = '' } = call.fields
    if (!errand.paid_at || !hasPlace(type)) refuse('该订单不能修改地址')
    if (!address) refuse('请选择地址')
    if (!(name && phone) && !isDriving(type)) refuse('请填写联系人和电话')
    const prefix = type.kind === 'send' ? 'ride_' : ''
    const end = Object.entries({ name, phone, address, position }).map(
      ([field, value]) => [prefix + field, value] as const,
    )
    const sent = {
      ...errand.sent,
      ...Object.fromEntries(end.map(([field, value]) => [`fields[${field}]`, value])),
    }
    // The distance itself is dropped. Measuring before the assignments means that a failure here
    // leaves the old address in place.
    metresOf({ fields: sent }, type)
    errand.sent = sent
    // The address is held twice, in sent under keys such as fields[address] and here under the
    // bare name; both must change together.
    errand.fields = { ...errand.fields, ...Object.fromEntries(end) }
  },
} satisfies Endpoints
