import { basketOf, sum, type Asked } from '../orders/basket'
import { fullReduction, packing } from '../orders/pricing'
import { refuse, Reply, type Call } from '../protocol/call'
import { shopById } from '../shops/storefront'

/** Reads JSON that the app has sent within a form. */
export function unpacked<T>(text: string | undefined, missing: T): T {
  if (!text) return missing
  try {
    return JSON.parse(text)
  } catch {
    return refuse('订单内容无法识别，请重新提交')
  }
}

/** The codes with which a takeaway order is refused mean nothing to an errand. */
function plainly<T>(work: () => T): T {
  try {
    return work()
  } catch (error) {
    if (error instanceof Reply) refuse(error.body.msg)
    throw error
  }
}

/** What the runner pays at the shop, in cents, at the prices of the shop's own catalogue. */
export function priceGoods(call: Call, shopId = '', goods = '') {
  const shop = shopById(call, shopId)
  const asked = unpacked<Asked[]>(goods, [])
  if (!asked.length) refuse('请先选择商品')
  const lines = plainly(() => basketOf(call, shop, asked))
  const full = sum(lines.map(line => line.price * line.quantity))
  const packfee = packing(shop, lines, call)
  const price = full - fullReduction(shop, lines, packfee)
  return { shop, lines, price, packfee, total: price + packfee }
}
