import { refuse, type Call } from '../protocol/call'
import { signedIn } from '../users/records'
import { allErrands } from './past'

export function allOwn(call: Call) {
  const { uid } = signedIn(call)
  return allErrands(call.operator).filter(errand => errand.uid === uid && !errand.isDeleted)
}

/** The caller's errand of this id, which the app sends under several names. */
export function ownErrand(
  call: Call,
  id = call.fields.order_id ?? call.fields.run_id ?? call.fields._id,
) {
  return allOwn(call).find(errand => String(errand.id) === id) ?? refuse('订单不存在')
}
