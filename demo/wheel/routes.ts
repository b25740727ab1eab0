import type { Endpoints } from '../protocol/call'

export default {
  /** Where the lucky wheel is offered. */
  '/turntable/config': () => ({ status: 1, show_page: ['PAY', 'ORDER_LIST', 'MY'] }),
} satisfies Endpoints
