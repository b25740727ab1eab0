import { refuse, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { billOf, idOf } from './records'

export default {
  /** The address behind the payment code that the app shows; a short one makes a code that scans well. */
  '/wxpay/create': call => {
    signedIn(call)
    const { kind = '', total } = call.fields
    const id = idOf({ kind, orderInfo: call.fields })
    const payment = { kind, orderInfo: { id, total } }
    if (!billOf(call.operator, payment)) refuse('没有待支付的内容')
    const payInfo = encodeURIComponent(JSON.stringify(payment))
    return { url: `${call.origin}/messenger/alipay?payInfo=${payInfo}` }
  },
} satisfies Endpoints
