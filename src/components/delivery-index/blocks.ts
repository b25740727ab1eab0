import type { Component } from 'vue'
import CommonNotice from './common-notice.vue'
import DiyBoughtShop from './diy-bought-shop.vue'
import DiyClassify from './diy-classify.vue'
import DiyGoods from './diy-goods.vue'
import DiyGroupChat from './diy-group-chat.vue'
import DiySearch from './diy-search.vue'
import DiyShop from './diy-shop.vue'
import DiySwiper from './diy-swiper.vue'

/**
 * The widget for each kind of block that an operator can put into a layout; a kind that is not here
 * leaves no trace. All are given the same properties and events, and declare those that they know.
 */
export const blocks: Record<string, Component | undefined> = {
  search: DiySearch,
  slide: DiySwiper,
  notice: CommonNotice,
  classify: DiyClassify,
  goods: DiyGoods,
  shop: DiyShop,
  boughtShop: DiyBoughtShop,
  wxgroup: DiyGroupChat,
}
