import { refuse, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { billOf, idOf } from './records'

export default {
  /** The URL for the payment QR code. It is kept short, so that the code scans well. */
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
