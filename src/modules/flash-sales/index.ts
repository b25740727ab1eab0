import { mixinIsTrue } from '@/common/mixin'
import { t } from '@/locales'
import type { Code, Position } from '@/store/types'

/** A part of the day in which goods are sold at flash prices. */
export interface FlashHour {
  date?: string
  hour?: string
  /** "wait", "processing", or anything else once it is over. */
  status?: string
  is_today?: boolean | Code
}

interface FlashSales {
  id?: Code
  hours?: FlashHour[] | null
  cates?: { id: Code; name: string }[] | null
}

export interface FlashGoods {
  good_id: Code
  good?: { title?: string; image?: string; price?: Code } | null
  shop?: { name?: string; coordinate?: Position } | null
  /** 3: sold out. */
  status?: Code
  /** 2: a customer may buy `limit_buys` pieces. */
  is_limit_buy?: Code
  limit_buys?: Code
  /** The flash price. */
  price?: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/seckill/processing': FlashSales | null
    '/seckill/goodList': { data?: FlashGoods[] | null; per?: number } | null
  }
}

/** What a customer is told of a slot. */
export function slotWord({ status, is_today }: FlashHour) {
  if (status === 'wait') return mixinIsTrue(is_today) ? '即将开始' : '明日场次'
  return status === 'processing' ? '正在疯抢' : t('yiGuoQi')
}
