import type { Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { credentialsOf } from './records'

export default {
  '/contact/info': call => ({
    url: `${call.origin.replace(/^http/, 'ws')}/chat`,
    info: credentialsOf(call.operator, signedIn(call).uid),
  }),
} satisfies Endpoints
