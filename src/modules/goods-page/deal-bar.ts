import { dealOf, type DealName } from '@/common/fun/marketing-goods'
import { isOne, same } from '@/common/values'
import { t } from '@/locales'
import type { Code } from '@/store/types'
import { dealKinds } from '../goods'
import type { Wish } from './buying'
import type { GoodsDetail } from './record'

/** One half of the bar in which goods of a deal are bought. */
interface DealOffer {
  price: Code
  text: string
  note?: string
  /** What a tap buys; without it the half only informs. */
  wish?: Wish
  /** The moment until which a countdown runs, in Unix seconds. */
  until?: number
}

export interface DealBar {
  /** At the ordinary price. */
  alone: DealOffer
  deal: DealOffer
  /** The deal has not begun, so it stands first and the way to buy now last. */
  isComing?: boolean
}

const alone = ({ price }: GoodsDetail, text = '直接购买') => ({
  price,
  text,
  wish: { alone: true },
})

/** Goods of the other deals are bought with the button beside their price. */
const bars: Record<DealName, ((goods: GoodsDetail) => DealBar) | undefined> = {
  groupon(goods) {
    const { price = '', people_count, is_multi_success } = goods.groupon ?? {}
    return {
      alone: alone(goods, t('danDu') + t('gouMai')),
      deal: {
        price,
        text: t('woYaoKaiTuan'),
        note: isOne(is_multi_success) ? `${people_count}件免拼，直接成团` : undefined,
        wish: {},
      },
    }
  },
  seckill(goods) {
    const { price = '', start_at, end_at } = goods.seckill ?? {}
    const isRunning = dealKinds.seckill.isOpen?.(goods)
    const deal = isRunning
      ? { text: t('liJiMiaoSha'), until: Number(end_at), wish: {} }
      : { text: t('juLiMiaoShaKaiShi'), until: Number(start_at) }
    return { alone: alone(goods), deal: { price, ...deal }, isComing: !isRunning }
  },
  bargain(goods) {
    const { min_price, bargain_open } = goods.bargain ?? {}
    return {
      alone: alone(goods),
      deal: {
        price: same(bargain_open?.price, '') ? goods.price : bargain_open!.price!,
        text: '当前活动价',
        note: same(min_price, '') ? undefined : `邀请好友砍价，最低${min_price}购买`,
        wish: {},
      },
    }
  },
  gather: undefined,
  localGroup: undefined,
}

/** The bar that takes the cart's place for goods of a group meal, a flash sale or a bargain. */
export function dealBar(goods: GoodsDetail) {
  const deal = dealOf(goods)
  return deal && bars[deal]?.(goods)
}
