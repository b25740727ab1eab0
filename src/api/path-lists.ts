/** A refusal from these endpoints opens no dialog. */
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

/** When one of these actions is refused, the dialog shows only the server's message, not the path. */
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

/** The app can't start without these, so a timeout reloads it. */
export const startupEndpoints = new Set([
  '/agency/getMiniInfo',
  '/user/getZoneList',
  '/user/getZoneInfo',
  '/agency/getDiyNav',
  '/customer/getSettings',
])

/** These status codes open no dialog, because the screen handles them itself. */
export const replyCodeExceptions = new Map([['/order/complex', [-200, -203, -204]]])
