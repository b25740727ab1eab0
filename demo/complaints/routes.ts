/*
 * Takes complaints about a customer's orders and errands and shows them back. The order or errand
 * is looked up first, because it decides who can be blamed, and that choice limits the complaint
 * types accepted. Nothing is filed until every check has passed.
 */
import { ownErrand } from '../errands/own'
import { own } from '../orders/routes'
import { shownOrder } from '../orders/shown'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { sentPictures } from '../uploads/records'
import { signedIn } from '../users/records'
import { complaintOf, complaintTypes, file } from './records'

/** Who can be at fault for a customer's order or errand. */
function subjectOf(call: Call) {
  if (call.fields.kind === 'RUN') return { id: ownErrand(call).id, faulty: ['rider'] }
  const { id, self_send, rider } = shownOrder(call.operator, own(call))
  // The rider is added when the shop does not deliver by itself and the shown order has a `rider`
  // key; otherwise only the shop can be blamed.
  return { id, faulty: !self_send && 'uid' in rider ? ['shop', 'rider'] : ['shop'] }
}

export default {
  '/complaint/config': ({ operator }) => ({ complaint_type: complaintTypes(operator) }),

  '/complaint/add': call => {
    const { operator, fields } = call
    const { kind = '', type = '', to_user_type = '', phone = '', contents = '' } = fields
    const { uid } = signedIn(call)
    const { id, faulty } = subjectOf(call)
    // `RIDER` finds `rider` here, while a lower-case `rider` finds nothing.
    const target = faulty.find(name => name.toUpperCase() === to_user_type)
    if (!target) refuse('请选择投诉对象')
    if (!complaintTypes(operator)[target as 'shop' | 'rider'].includes(type))
      refuse('请选择投诉类型')
    if (!phone || !contents.trim()) refuse('请填写联系电话和投诉内容')
    const images = sentPictures(call)
    file(operator, { uid, kind, order_id: id, to_user_type, type, phone, contents, images })
  },

  '/complaint/detail': call => {
    const { operator, fields } = call
    const { uid } = signedIn(call)
    const found = complaintOf(operator, Number(fields.order_id), fields.kind)
    // Another customer's complaint gets the same empty list as no complaint.
    return found?.uid === uid ? found : []
  },
} satisfies Endpoints
