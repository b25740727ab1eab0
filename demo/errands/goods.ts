import { asLines, basketOf, sum, type Asked } from '../orders/basket'
import { fullReduction, packing } from '../orders/pricing'
import { refuse, Reply, type Call } from '../protocol/call'
import { shopById } from '../shops/storefront'

/** Reads a list that the app has sent as JSON within a form. */
export function listIn<T>(text = '[]'): T[] {
  const unreadable = '订单内容无法识别，请重新提交'
  try {
    const list: unknown = JSON.parse(text)
    return Array.isArray(list) ? list : refuse(unreadable)
  } catch {
    return refuse(unreadable)
  }
}

/**
 * Refuses without what the app understands only elsewhere: the codes of takeaway orders, and the line
 * breaks in the refusal of a price.
 */
export function plainly<T>(work: () => T): T {
  try {
    return work()
  } catch (error) {
    if (error instanceof Reply) refuse(error.body.msg.replaceAll('<br>', '，'))
    throw error
  }
}

/** What the runner pays at the shop, in cents, at the prices of the shop's own catalogue. */
export function priceGoods(call: Call, shopId = '', goods?: string) {
  const shop = shopById(call, shopId)
  const asked = asLines(listIn<Asked>(goods))
  if (!asked.length) refuse('请先选择商品')
  const lines = plainly(() => basketOf(call, shop, asked))
  const packfee = packing(shop, lines, call)
  const full = sum(lines.map(line => line.price * line.quantity))
  const price = full - fullReduction(shop, lines, packfee)
  return { shop, lines, price, packfee, total: price + packfee }
}
