/** No dialog tells of their failures. */
export const silentEndpoints = new Set([
  '/agency/getMiniInfo',
  '/agency/getAuditVersion',
  '/address/addition',
  '/evaluate/shop',
  '/evaluate/rider',
  '/address/getDefault',
  '/zone/change',
  '/order/calculate_price',
  '/run/calculate_price',
  '/campusInfo/userAuthDetail',
  '/home/getSpecialSetting',
  '/home/getDumpGoods',
  '/home/getSlides',
  '/announce/newest',
  '/recommend/getList',
  '/market_month_card/getConfig',
  '/complaint/detail',
  '/groupon/openList',
  '/social_info/companyInfo',
  '/home/getMarketConfig',
  '/agency/getDiyNav',
  '/redPacket/config',
  '/miniLive/getWaitSyncRoomList',
  '/miniLive/getRoomInfo',
  '/miniLive/syncRoomStatus',
  '/diningbox/takeMeal',
  '/diningbox/getPickcode',
  '/update/latestV2',
  '/shopAd/getConfig',
  '/user/getCustomSecondPageConfig',
  '/customer2/getShopVipLimitUser',
])

/** The customer's own actions: the dialog of a refusal holds only the server's words. */
export const briefMessageEndpoints = new Set([
  '/turntable/draw',
  '/redPacket/draw',
  '/social_info/zan',
  '/social_info/comment',
  '/coupon/batchV2',
  '/bargain/userBargain',
  '/customer2/getChatGroupInfo',
  '/user/getCustomSecondPageConfig',
  '/coupon/godBatch',
  '/customer2/smsLogin',
  '/club/clubJoin',
])

/** Without these the app can not start: their time-out starts it anew. */
export const startupEndpoints = new Set([
  '/agency/getMiniInfo',
  '/user/getZoneList',
  '/user/getZoneInfo',
  '/agency/getDiyNav',
  '/customer/getSettings',
])

/** Codes that a screen answers itself. */
export const replyCodeExceptions = new Map([['/order/complex', [-200, -203, -204]]])
