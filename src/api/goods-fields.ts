import type { QueryOf } from '@/platform/stack/queries'
import type { Code } from '@/store/types'

/** What the server is asked for goods. The deal that the customer comes from decides their price. */
export const goodsFields = (
  { good_id = '', date = '', hour = '', seckill_id = '', ...query }: QueryOf<'/pages/shop/goods'>,
  id: Code = good_id,
) => ({
  _id: id,
  date,
  hour,
  seckill_id,
  from_gather_discount: Number(query.is_gether) === 1 ? 1 : 0,
  groupon_open_id: query.groupon_open_id ?? 0,
})
