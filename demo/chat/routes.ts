import { own } from '../orders/routes'
import type { Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { chatOf } from './order-chat'
import { credentialsOf } from './records'

export default {
  '/contact/info': call => ({
    url: `${call.origin.replace(/^http/, 'ws')}/chat`,
    info: credentialsOf(call.operator, signedIn(call).uid),
  }),
  '/contact/enterChat': call => ({ group_id: chatOf(call.operator, own(call)).id }),
} satisfies Endpoints
