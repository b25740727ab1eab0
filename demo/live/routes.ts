/*
 * Lists the live rooms in pages, narrowed by shop name.
 */
import { page, type Endpoints } from '../protocol/call'
import { rooms } from './records'

export default {
  '/miniLive/getLiveStreamingRoom': call => {
    // A missing name becomes the empty text, which every name includes, so all rooms stay.
    const wanted = call.fields.shop_name?.trim() ?? ''
    const found = rooms(call.operator).filter(({ shop }) => shop.name.includes(wanted))
    return page(found, call)
  },
} satisfies Endpoints
