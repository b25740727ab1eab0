import { defineAsyncComponent, shallowReactive, type Component } from 'vue'
import { pause } from '@/common/action'
import { isShownBlock } from '@/common/zone/block'
import type { DiyBlock } from '@/store/types'
import CommonNotice from './common-notice.vue'
import DiyClassify from './diy-classify.vue'
import DiyGoods from './diy-goods.vue'
import DiySearch from './diy-search.vue'
import DiyShop from './diy-shop.vue'
import DiySwiper from './diy-swiper.vue'

/** The kinds that nearly every home begins with. Their code is part of the start. */
const early: Record<string, Component> = {
  search: DiySearch,
  slide: DiySwiper,
  notice: CommonNotice,
  classify: DiyClassify,
  goods: DiyGoods,
  shop: DiyShop,
}

/** The kinds whose code loads when a layout uses them. A new kind belongs here. */
const late: Record<string, () => Promise<{ default: Component }>> = {
  ad: () => import('./shop-ad.vue'),
  advertising: () => import('./diy-ad.vue'),
  bargain: () => import('./diy-bargain.vue'),
  boughtShop: () => import('./diy-bought-shop.vue'),
  dayDiscount: () => import('./default-special.vue'),
  gather: () => import('./diy-gather.vue'),
  group: () => import('./diy-group.vue'),
  localGroup: () => import('./diy-local-group.vue'),
  miniAppActivityNotice: () => import('./diy-activity-notice.vue'),
  miniLive: () => import('./default-room.vue'),
  savingsCard: () => import('./diy-savings-card.vue'),
  seckill: () => import('./diy-seckill.vue'),
  skyCoupon: () => import('./diy-sky-coupon.vue'),
  todayBestProductsRank: () => import('./diy-today-hot-list.vue'),
  weather: () => import('./diy-weather.vue'),
  wxgroup: () => import('./diy-group-chat.vue'),
}

/**
 * The widget for each kind of block whose code is there. All widgets get the same props and
 * listeners, and declare only those that they use.
 */
export const widgets = shallowReactive(new Map(Object.entries(early)))

/** Other kinds, and those that the operator hides, are skipped. */
export const isShown = (block: DiyBlock) =>
  (widgets.has(block.component) || Object.hasOwn(late, block.component)) && isShownBlock(block)

/** Whether a block can be drawn. The shops that the customer knows come after the layout. */
export const isHere = ({ component, value }: DiyBlock) =>
  widgets.has(component) && (component !== 'boughtShop' || Boolean(value.list))

/** The longest that a block's code holds back the blocks below it, in milliseconds. */
const patience = 3000

async function loadWidget(kind: string) {
  const code = late[kind]()
  const widget = await Promise.race([code.then(({ default: own }) => own), pause(patience)]).catch(
    () => undefined,
  )
  // Vue draws it when its code has come after all, and reports a failure.
  widgets.set(kind, widget ?? defineAsyncComponent(() => code))
}

const loads: Record<string, Promise<void> | undefined> = {}

/** Resolves once the blocks can be drawn, and never rejects. */
export const loadWidgets = (blocks: DiyBlock[]) =>
  Promise.all(
    blocks
      .filter(isShown)
      .map(({ component }) =>
        widgets.has(component) ? undefined : (loads[component] ??= loadWidget(component)),
      ),
  )
