import { page, type Endpoints } from '../protocol/call'
import { findShops, shopsOfZone } from './search'
import { tags } from './tags'

export default {
  '/home/searchShops2': call => page(findShops(call), call),

  '/home/getShopTags': call => {
    const cates = call.fields.cate_ids?.split(',')
    const used = new Set(shopsOfZone(call).flatMap(shop => shop.tags.map(({ id }) => id)))
    return tags
      .filter(({ id }) => used.has(id))
      .filter(({ cate_id }) => !cates || cates.includes(String(cate_id)))
  },
} satisfies Endpoints
