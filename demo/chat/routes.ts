/*
 * Serves the chat's two HTTP endpoints. One hands a signed-in user the socket address and login
 * credentials; the other finds or opens the group about an order or errand and returns the id that
 * later socket frames carry.
 */
import { ownErrand } from '../errands/own'
import { own } from '../orders/routes'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { groupsOf } from './groups'
import { openErrandChat } from './errand-chat'
import { openOrderChat } from './order-chat'
import { credentialsOf, write } from './records'

function openChat(call: Call) {
  const { operator, fields } = call
  if (fields.kind === 'order') return openOrderChat(operator, own(call))
  const errand = ownErrand(call)
  // A taken_at still ahead of the operator's clock means that no rider has the errand yet.
  return errand.taken_at <= operator.now()
    ? openErrandChat(operator, errand)
    : refuse('骑手接单后才能联系')
}

/** An order's chat, which is opened when its buyer first enters it. */
function enter(call: Call) {
  const { operator, fields } = call
  const known = groupsOf(operator, signedIn(call).uid).find(
    ({ content }) => content.current_type === fields.kind && String(content.id) === fields.order_id,
  )
  // Returning here keeps the greeting below to the first visit, so entering again adds no second
  // one.
  if (known) return known
  const group = openChat(call)
  const content = '您好，这一单有任何问题，都可以在这里告诉我们。'
  write(operator, group, { content }, group.staff()[0])
  return group
}

export default {
  '/contact/info': call => ({
    url: `${call.origin.replace(/^http/, 'ws')}/chat`,
    info: credentialsOf(call.operator, signedIn(call).uid),
  }),
  '/contact/enterChat': call => ({ group_id: enter(call).id }),
} satisfies Endpoints
