import { own } from '../orders/routes'
import type { Endpoints } from '../protocol/call'
import { complaintOf } from './records'

export default {
  '/complaint/detail': call =>
    complaintOf(call.operator, own(call).id, call.fields.kind ?? '') ?? [],
} satisfies Endpoints
