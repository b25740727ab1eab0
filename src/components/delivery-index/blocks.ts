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
 * The widget for each kind of block in an operator's layout; other kinds are skipped. All widgets
 * get the same props and listeners, and declare only those that they use.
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
