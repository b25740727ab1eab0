import {
  evaluateShopCreate,
  evaluateShopGet,
  evaluateShopGetOrderShops,
  evaluateShopSave,
  getShopInfo,
  getWithShops,
} from '@/api/api-list'
import { accepted } from '@/common/action'
import { changing } from '@/common/changes'
import { peek } from '@/common/hand-over'
import { dataOf, unlessEnded } from '@/common/loading'
import { storePictures } from '@/common/pictures'
import { code, same } from '@/common/values'
import type { Code } from '@/store/types'
import type { OrderReply } from '../orders'
import type { ReviewIds } from './hub'
import type { Review, ReviewKind, ReviewReply } from './review'

declare module '@/api/replies' {
  interface Replies {
    '/evaluate_shop/get': ReviewReply & { shop_id: Code }
    '/evaluate_shop/getOrderShops': ReviewIds
  }
}

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The shop to review, and the id of the order that it is a part of. */
    shopInfo: OrderReply['shops'][number] & { ofOrder?: Code }
  }
}

export const shopReview: ReviewKind = {
  name: 'shop',
  firstScore: 'miaoShuXiangFu',
  wordColour: 'var(--brand)',
  placeholder: '商品满足你的期待吗？说说你的心得,分享给想买的他们吧',
  keepsFoot: true,
  needsComment: draft => Math.min(draft.match_score, draft.service_score) <= 3,
  question: '确定要发布评价吗？',
  upload: pictures => storePictures(pictures, 'shop.evaluate'),
  changed: '评价发布成功！',
}

export const shopReviewIds = (order_id: Code) =>
  evaluateShopGetOrderShops({ _: 'getOrderShops', order_id }, { repeats: true })

/** On a screen opened by its address, the stored shop may be missing or another order's. */
async function shopOf(orderId: Code) {
  const given = peek('shopInfo')
  if (given && same(given.ofOrder ?? orderId, orderId)) return given.shop_info
  return accepted(await getWithShops({ _id: orderId, hasRoads: 0 })).shops[0].shop_info
}

async function published(_id: Code): Promise<Review> {
  const review = accepted(await evaluateShopGet({ _: 'get', _id }))
  // The review can be read and changed without the shop's name and picture.
  const shop = dataOf(await getShopInfo({ _id: review.shop_id }).catch(unlessEnded))
  return {
    ...review,
    about: { name: shop?.name, picture: shop?.image_url },
    send: fields => evaluateShopSave({ _: 'update', _id, ...fields }),
  }
}

export async function loadShopReview(order_id: Code, reviewId: Code = 0): Promise<Review> {
  if (code(reviewId) > 0) return published(reviewId)
  const shop = await shopOf(order_id)
  // After a reload, the address still asks for a new review even if it has been published since.
  const found = accepted(await shopReviewIds(order_id))?.[shop.id]
  if (found) return published(found)
  return {
    about: { name: shop.name, picture: shop.image_url },
    send: fields =>
      changing(
        { kind: 'order', id: order_id },
        evaluateShopCreate({ _: 'create', order_id, shop_id: shop.id, ...fields }),
      ),
  }
}
