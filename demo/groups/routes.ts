import { yuan } from '../orders/basket'
import type { Endpoints } from '../protocol/call'
import { AT_ONCE } from './records'

export default {
  '/groupon/getConfig': () => ({
    pdb_service_info: '使用拼单宝后无需等待他人参团，支付成功即成团，商家立即备餐。',
  }),
  '/groupon/getPdbAmount': () => ({ pdb_amount: yuan(AT_ONCE) }),
} satisfies Endpoints
