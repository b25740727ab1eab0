import type { Endpoints } from '../protocol/call'

export default {
  /** Without pictures of the operator's own, the app shows those that it brings. */
  '/redPacket/config': () => ({ background_image: '', page_background_image: '' }),
} satisfies Endpoints
