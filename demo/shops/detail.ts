import { cutShown, runningCut } from '../bargains/records'
import { flashSaleNow } from '../deals/left'
import { isFavourite } from '../favourites/records'
import { refuse, type Call } from '../protocol/call'
import { visitor } from '../users/records'
import { allGoods, type Good, type ShopRecord } from './catalogue'
import { shopById } from './storefront'
import { listed } from './terms'

/** The path of a goods picture in another setting: on another table, or in other crockery. */
const seen = ({ image }: Good, setting: string) => image.replace('/goods/', `/goods/${setting}/`)

const paramsOf = (good: Good, shop: ShopRecord) =>
  good.params ?? [
    { key: '分类', value: shop.cates.find(({ id }) => id === good.cate_id)!.name },
    { key: '规格', value: good.holds ?? `1${good.unit}` },
  ]

/** What a shop has written about its goods. Few bother to describe what only goes with others. */
function contentOf(good: Good, shop: ShopRecord, origin: string) {
  if (good.is_single_no_send) return ''
  const picture = (setting: string) =>
    `<img src="${origin}/oss${seen(good, setting)}@!large" alt="" style="width:100%">`
  return [
    `<p style="font-size:16px"><strong>${good.title}</strong></p>`,
    `<p>${good.short || `${shop.name}的人气之选，现点现做，趁热送到。`}</p>`,
    picture('counter'),
    '<p style="color:#f37a1f">图片仅供参考，请以实物为准。</p>',
    picture('kitchen'),
  ].join('')
}

/** Goods as their own screen gets them. A gather discount is only for who comes from its list. */
export function goodDetail(call: Call, wanted?: string) {
  const { operator, fields, origin } = call
  const good = allGoods(operator).find(({ id }) => String(id) === wanted)
  if (!good) return refuse('商品不存在')
  const shop = shopById(call, String(good.shop_id))
  const { local_group, gather_discount, seckill, bargain, ...record } = listed([good], call)[0]
  const now = operator.now()
  const cut = runningCut(operator, good, visitor(call)?.uid)
  return {
    ...record,
    shop: { id: shop.id, name: shop.name, image_url: shop.image_url },
    combined_images: [good.image, seen(good, 'table'), seen(good, 'window'), seen(good, 'counter')],
    is_favorite: isFavourite(call, 'goods', good.id),
    params: paramsOf(good, shop),
    content: contentOf(good, shop, origin),
    ...(local_group && { local_group_good: local_group }),
    ...(gather_discount && fields.from_gather_discount === '1' && { gather_discount }),
    ...(seckill && { seckill: flashSaleNow(operator, good, fields) }),
    ...(bargain && { bargain: { ...bargain, ...(cut && { bargain_open: cutShown(cut, now) }) } }),
  }
}
