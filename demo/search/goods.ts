import { refuse, type Call } from '../protocol/call'
import { byOrder, goodsCalled, metresTo, shopsOfZone } from '../shops/search'
import type { Good, ShopRecord } from '../shops/catalogue'

/** The app sends the rule of its price order as a script. This one is known, and none is ever run. */
const PRICE_SCRIPT = 'doc.dump_money.value > 0 ? doc.dump_money.value : doc.price.value'

const scripted = ({ dump_money, price }: Good) => (Number(dump_money) > 0 ? dump_money : price)

const heading = ({ id, name, coordinate, is_part, extra }: ShopRecord) => ({
  id,
  name,
  coordinate,
  is_part,
  extra,
})

/** A shop may list the same goods in many sizes. One of them shows what it has. */
const firstOfEach = (goods: Good[]) => [
  ...new Map(goods.toReversed().map(good => [good.image, good])).values(),
]

/** What the shops of the zone sell under a word, each with its shop. */
export function findGoods(call: Call) {
  const { title = '', _sort_by, 'scripts[0][script]': script = PRICE_SCRIPT } = call.fields
  if (script !== PRICE_SCRIPT) refuse('不支持的排序')
  const word = title.trim()
  return shopsOfZone(call)
    .filter(({ halted }) => !halted)
    .flatMap(shop => {
      const found = goodsCalled(shop, word).filter(({ status }) => status !== 1)
      const beside = { _geo_distance: metresTo(shop, call), shop: heading(shop) }
      return firstOfEach(found).map(good => ({ ...good, ...beside, _script: scripted(good) }))
    })
    .toSorted(byOrder(_sort_by))
}
