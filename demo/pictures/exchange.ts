import { ticket } from './prizes'
import { single, stage } from './stage'
import { emoji, svg, type Dice } from './svg'

const vouchers: Partial<Record<string, () => string>> = {
  takeaway: () => ticket('5', '元', '外卖券', 'orange'),
  errand: () => ticket('3', '元', '跑腿券', 'blue'),
  discount: () => ticket('8.8', '折', '外卖券', 'red'),
  feast: () => ticket('30', '元', '外卖券', 'purple'),
}

/** Goods by themselves, then as a gift, then several of them. */
const views: Record<string, (icon: string, dice: Dice) => string> = {
  1: (icon, dice) => single(icon)(dice),
  2: (icon, dice) =>
    stage(dice, emoji('wrapped-gift', 284, 256, 150, 6) + emoji(icon, 158, 220, 230, -6), 160),
  3: (icon, dice) =>
    stage(
      dice,
      emoji(icon, 110, 170, 140, -12) + emoji(icon, 290, 170, 140, 12) + emoji(icon, 200, 236, 190),
      160,
    ),
}

/** What points buy: a voucher, or a view of goods such as "teapot-2". */
export function exchangeItem(name: string, dice: Dice) {
  const voucher = vouchers[name]
  if (voucher)
    return svg(
      400,
      400,
      stage(dice, `<g transform="translate(24 88)scale(2.2)">${voucher()}</g>`, 170),
    )
  const [, icon, view] = /^(.+?)(?:-(\d))?$/.exec(name)!
  return svg(400, 400, (views[view] ?? views[1])(icon, dice))
}
