import { is } from '@/platform/shape'
import type { Replies, ReplyOf, ShapeFor } from './replies'
import { post, type PostOptions } from './service'
import { list, maybe, optional, quiet, record, rows, type ReplyShape } from './reading'
import {
  addressGroups,
  allowance,
  amount,
  anyRows,
  article,
  bargainPage,
  bargainTask,
  boardIndex,
  campusBalance,
  campusChanges,
  categoryTree,
  changedPost,
  club,
  clubs,
  couponBatches,
  couponOffers,
  created,
  createdRecord,
  errandKinds,
  errandOrder,
  errandOrders,
  errandPrice,
  errandType,
  exchangeItem,
  exchangeItems,
  exchangeLog,
  exchangeLogs,
  expandableCoupons,
  feedback,
  foundGoods,
  goodsGroups,
  goodsPrice,
  groupCard,
  groupMeals,
  groupMealShops,
  helpCategories,
  hotWords,
  levelConfig,
  levelRights,
  marketConfig,
  maybeWithId,
  membership,
  nearbyRiders,
  noticeTerms,
  orderCopy,
  orderCoupons,
  payPackages,
  pictureLines,
  pointTree,
  postType,
  postTypes,
  refundedParts,
  riderPage,
  riderRoute,
  rowsOrChange,
  rowsWithId,
  rowsWithin,
  ruleText,
  savingsCard,
  signedUser,
  streakRewards,
  surcharges,
  texts,
  topUpConfig,
  walletCoupons,
  withdrawals,
  withId,
} from './shapes'
import type { Fields } from './signJiami'

export * from './endpoints-with-logic'

/** Defines a call to the operator's server. A path that has a type in `Replies` must give a shape. */
function endpoint<Path extends string>(
  path: Path,
  ...shape: Path extends keyof Replies ? [ShapeFor<Path>] : []
): (fields?: Fields, options?: PostOptions) => Promise<ReplyOf<Path>>
function endpoint(path: string, shape?: ReplyShape) {
  return (fields?: Fields, options?: PostOptions) =>
    post(path, fields, { ...options, shape } as PostOptions)
}

export const getRiderGiveRewardConfig = endpoint('/customer2/getRiderGiveRewardConfig')
export const createRiderGievReward = endpoint('/customer2/createRiderGievReward')
export const getRiderGiveRewardLog = endpoint('/customer2/getRiderGiveRewardLog')
export const getProxyPurchaseShopList = endpoint('/customer2/getProxyPurchaseShopList', rows)
export const getCatesByShop = endpoint('/customer2/getCatesByShop', categoryTree)
export const getGoodsByCateId = endpoint('/customer2/getGoodsByCateId', rows)
export const getShopDetail = endpoint('/customer2/getShopDetail', maybeWithId)
export const getGoodsDetail = endpoint('/customer2/getGoodsDetail', withId)
export const calculateGoodsPrice = endpoint('/customer2/calculateGoodsPrice', goodsPrice)
export const searchShopGoods = endpoint('/customer2/searchShopGoods', rows)
export const miniPushGetInfo = endpoint('/customer2/miniPushGetInfo', noticeTerms)
export const miniPushSubscribe = endpoint('/customer2/miniPushSubscribe')
export const miniPushReceiveReward = endpoint('/customer2/miniPushReceiveReward', created)
export const getHistoryOrderList = endpoint(
  '/customer2/getHistoryOrderList',
  optional(list(record({ goods: rows }))),
)
export const getHistoryOrderRefund = endpoint('/customer2/getHistoryOrderRefund', rows)
export const getHistoryRunList = endpoint('/customer2/getHistoryRunList', errandOrders)
export const getHistoryRunDetails = endpoint('/customer2/getHistoryRunDetails', errandOrder)
export const getHistoryRunRefund = endpoint('/customer2/getHistoryRunRefund', rows)
export const getCooperationImgs = endpoint(
  '/customer2/getCooperationImgs',
  quiet(maybe({ imgs: texts })),
)
export const getGroupShopList = endpoint(
  '/customer2/getGroupShopList',
  maybe({ info: maybe(), shops: rows }),
)
export const getShopVipConfig = endpoint('/customer2/getShopVipConfig', membership)
export const getShopVipChange = endpoint('/customer2/getShopVipChange', rowsWithin)
export const getShopVipLimitUser = endpoint('/customer2/getShopVipLimitUser')
export const getOrderRefundPartList = endpoint('/customer2/getOrderRefundPartList', refundedParts)
export const orderUrge = endpoint('/customer2/orderUrge')
export const reserveTimeList = endpoint('/customer2/reserveTimeList', quiet(rows))
export const shopBusinessTimeList = endpoint('/customer2/shopBusinessTimeList', quiet(rows))
export const reserveTimeListRun = endpoint('/customer2/reserveTimeListRun', quiet(rows))
export const getRunOrders = endpoint('/customer2/getRunOrders', errandOrders)
export const getPendingRunOrders = endpoint('/customer2/getPendingRunOrders', errandOrders)
export const getCompletedRunOrders = endpoint('/customer2/getCompletedRunOrders', errandOrders)
export const getCancelRunOrders = endpoint('/customer2/getCancelRunOrders', errandOrders)
export const getRefundRunOrders = endpoint('/customer2/getRefundRunOrders', errandOrders)
export const verifyPhoneSms = endpoint('/customer2/verifyPhoneSms')
export const getSalesManager = endpoint('/customer2/getSalesManager', quiet(maybe()))
export const getChatGroupInfo = endpoint('/customer2/getChatGroupInfo', groupCard)
export const getPrivacyProtocol = endpoint('/customer2/getPrivacyProtocol', ruleText)
export const getDiyProtocolList = endpoint('/customer2/getDiyProtocolList', quiet(rows))
export const getDiyProtocolDetails = endpoint('/customer2/getDiyProtocolDetails', ruleText)
export const ocrAiAddress = endpoint('/customer2/aiAddress', maybe({ list: rows }))
export const runGet = endpoint('/customer2/getRunOrderDetail', errandOrder)
export const getSmsLogin = endpoint('/customer2/smsLogin', created)
export const getMiniTemplatesList = endpoint('/customer2/getMiniTemplates', quiet(is.list()))

export const campusInfoGetFaceComments = endpoint('/campusInfo/getFaceComments', rowsWithin)
export const campusInfoFaceComment = endpoint('/campusInfo/faceComment', created)
export const campusInfoGetSetting = endpoint('/campusInfo/getSetting')
export const campusInfoPositions = endpoint('/campusInfo/positions')
export const campusInfoTaskComplete = endpoint('/campusInfo/taskComplete')
export const campusInfoTaskRefundDenied = endpoint('/campusInfo/taskRefundDenied')
export const campusInfoTaskRefundAccept = endpoint('/campusInfo/taskRefundAccept')
export const campusInfoTaskCancel = endpoint('/campusInfo/taskCancel')
export const campusInfoTaskTake = endpoint('/campusInfo/taskTake')
export const campusInfoGetTypeList = endpoint('/campusInfo/getTypeList', postTypes)
export const campusInfoIndex = endpoint('/campusInfo/index', boardIndex)
export const campusInfoGetType = endpoint('/campusInfo/getType', postType)
export const campusInfoAdd = endpoint('/campusInfo/add', created)
export const campusInfoAll = endpoint('/campusInfo/all', anyRows)
export const campusInfoMyList = endpoint('/campusInfo/myList', anyRows)
export const campusInfoMyTakeList = endpoint('/campusInfo/myTakeList', anyRows)
export const campusInfoCancel = endpoint('/campusInfo/cancel')
export const campusInfoRemove = endpoint('/campusInfo/remove')
export const campusInfoDetail = endpoint('/campusInfo/detail', maybeWithId)
export const campusInfoZan = endpoint('/campusInfo/zan', changedPost)
export const campusInfoCollect = endpoint('/campusInfo/collect', is.anything)
export const campusInfoSetDown = endpoint('/campusInfo/setDown')
export const campusInfoCollectList = endpoint('/campusInfo/collectList', anyRows)
export const campusInfoSearch = endpoint('/campusInfo/search', anyRows)
export const campusInfoHotKeys = endpoint('/campusInfo/hotKeys', hotWords)
export const campusInfoComment = endpoint('/campusInfo/comment', created)
export const campusInfoCommentDelete = endpoint('/campusInfo/commentDelete', changedPost)
export const campusInfoUserAuthAdd = endpoint('/campusInfo/userAuthAdd')
export const campusInfoUserAuthEdit = endpoint('/campusInfo/userAuthEdit')
export const campusInfoUserAuthDetail = endpoint('/campusInfo/userAuthDetail', maybe())
export const campusInfoUserAuthDel = endpoint('/campusInfo/userAuthDel')
export const campusInfoCampusChanges = endpoint('/campusInfo/campusChanges', campusChanges)
export const campusInfoUserBalance = endpoint('/campusInfo/userBalance', campusBalance)
export const campusInfoCampusApply = endpoint('/campusInfo/campusApply', rowsOrChange)

export const getMarketConfig = endpoint('/home/getMarketConfig', marketConfig)
export const searchGoods = endpoint('/home/searchGoods', foundGoods)
export const searchKeywords = endpoint('/home/searchKeywords')
export const getHotKeywords = endpoint('/home/getHotKeywords', quiet(rows))
export const getShopTags = endpoint('/home/getShopTags', quiet(rows))
export const getDumpGoods = endpoint('/home/getDumpGoods', rows)
export const getTodayBestProducts = endpoint('/home/getTodayBestProducts', rows)
export const getShopInfo = endpoint('/home/getShopInfo', withId)
export const getCateWithGoodsByShop = endpoint('/home/getCateWithGoodsByShop')
export const getShopCateList = endpoint('/home/getShopCateList', categoryTree)
export const getCateWithGoods = endpoint('/home/getCateWithGoods', rows)
export const getShopRequiredGoods = endpoint('/home/getShopRequiredGoods', goodsGroups)
export const searchShopGood = endpoint('/home/searchShopGood', rows)
export const getGoodInfo = endpoint('/home/getGoodInfo', withId)
export const getGoodDump = endpoint('/home/getGoodDump', allowance)
export const getRunTypes = endpoint('/home/getRunTypes')
export const getRunTypesV2 = endpoint('/home/getRunTypesV2', errandKinds)
export const getRunTypesName = endpoint('/home/getRunTypesName', quiet(maybe()))
export const runExpressSitesList = endpoint('/home/runExpressSitesList', quiet(rows))
export const runReserveTimeList = endpoint('/home/runReserveTimeList')
export const getRunTypeRules = endpoint('/home/getRunTypeRules', quiet(maybe({ weight: rows })))
export const getHelps = endpoint('/home/getHelps', helpCategories)
export const getHelpItem = endpoint('/home/getHelpItem', article)
export const getFeedback = endpoint('/home/getFeedback', feedback)
export const getOnlineRiders = endpoint('/home/getOnlineRiders')
export const getSlides = endpoint('/home/getSlides', rows)
export const couponGods = endpoint('/home/gods', couponBatches)
export const getRunTypesOne = endpoint('/home/getRunTypeOne', errandType)
export const homeAbout = endpoint('/home/about')

export const clubRecommendClubs = endpoint('/club/recommendClubs', clubs)
export const clubClubs = endpoint('/club/clubs', clubs)
export const clubCates = endpoint('/club/cates', rowsWithId)
export const clubActivityList = endpoint('/club/activityList', rowsWithId)
export const clubMemberList = endpoint('/club/memberList', rowsWithId)
export const clubMemberDetail = endpoint('/club/memberDetail', withId)
export const clubMemberRoleChange = endpoint('/club/memberRoleChange')
export const clubMyJoinClubs = endpoint('/club/myJoinClubs', clubs)
export const clubMyJoinActivityList = endpoint('/club/myJoinActivityList', rowsWithId)
export const clubActivityCreate = endpoint('/club/activityCreate')
export const clubActivityUpdate = endpoint('/club/activityUpdate')
export const clubActivityDelete = endpoint('/club/activityDelete')
export const clubActivityMemberList = endpoint('/club/activityMemberList')
export const clubActivityLike = endpoint('/club/activityLike')
export const clubActivityUnLike = endpoint('/club/activityUnLike')
export const clubActivityJoin = endpoint('/club/activityJoin')
export const clubDetail = endpoint('/club/clubDetail', club)
export const clubCreate = endpoint('/club/clubCreate')
export const clubUserRole = endpoint('/club/clubUserRole', maybe())
export const clubJoin = endpoint('/club/clubJoin')
export const clubUpdate = endpoint('/club/clubUpdate')

export const socialInfoGetTypeList = endpoint('/social_info/getTypeList', postTypes)
export const socialInfoIndex = endpoint('/social_info/index', boardIndex)
export const socialInfoGetType = endpoint('/social_info/getType', postType)
export const socialInfoAdd = endpoint('/social_info/add', created)
export const socialInfoAll = endpoint('/social_info/all', anyRows)
export const socialInfoMyList = endpoint('/social_info/myList', anyRows)
export const socialInfoCancel = endpoint('/social_info/cancel')
export const socialInfoDetail = endpoint('/social_info/detail', maybeWithId)
export const socialInfoZan = endpoint('/social_info/zan', changedPost)
export const socialInfoCollect = endpoint('/social_info/collect', is.anything)
export const socialInfoSetDown = endpoint('/social_info/setDown')
export const socialInfoCollectList = endpoint('/social_info/collectList', anyRows)
export const socialInfoSearch = endpoint('/social_info/search', anyRows)
export const socialInfoHotKeys = endpoint('/social_info/hotKeys', hotWords)
export const socialInfoCompanyInfo = endpoint('/social_info/companyInfo', maybe())
export const socialInfoCompanyVerify = endpoint('/social_info/companyVerify')
export const socialInfoPublicCompanyInfo = endpoint('/social_info/publicCompanyInfo', maybe())
export const socialInfoComment = endpoint('/social_info/comment', created)
export const socialInfoCommentDelete = endpoint('/social_info/commentDelete', changedPost)
export const socialInfoRemove = endpoint('/social_info/remove')

export const couponGodItems = endpoint('/coupon/godItems', rowsWithin)
export const couponGodRule = endpoint('/coupon/godRule', ruleText)
export const couponGodBatch = endpoint('/coupon/godBatch', created)
export const couponBatchV2 = endpoint('/coupon/batchV2')
export const couponExpansion = endpoint('/coupon/expansion', createdRecord)
export const couponAll = endpoint('/coupon/all', walletCoupons)
export const getUserUnUsedCouponsV2 = endpoint('/coupon/getUserUnUsedCouponsV2', quiet(rows))
export const listByShopV2 = endpoint('/coupon/listByShopV2', quiet(rows))
export const getExpansionCoupons = endpoint('/coupon/getExpansionCoupons', expandableCoupons)
export const getUsableCoupons = endpoint('/coupon/getUsableCoupons', couponOffers)
export const showUserOrderCoupons = endpoint('/coupon/showUserOrderCoupons', orderCoupons)
export const showUserRunCoupons = endpoint('/coupon/showUserRunCoupons', orderCoupons)

export const shopFavorites = endpoint('/my/shopFavorites', rowsOrChange)
export const goodFavorites = endpoint('/my/goodFavorites', rowsOrChange)
export const createEnter = endpoint('/my/createEnter')
export const saveProfile = endpoint('/my/saveProfile')
export const createFeedback = endpoint('/my/createFeedback')
export const feedbackTypes = endpoint('/my/feedbackTypes', rows)
export const getSubscribeQrcode = endpoint('/my/getSubscribeQrcode')
export const verifyPhone = endpoint('/my/verifyPhone')
export const hasRemind = endpoint('/my/has_remind', quiet(maybe()))
export const shutdownAccount = endpoint('/my/shutdown_account')
export const myGetContact = endpoint('/my/getContact', quiet(maybe()))

export const orderChangeAddress = endpoint('/order/changeAddress')
export const orderAll = endpoint('/order/all', optional(list(record({ shops: rows, goods: rows }))))
export const orderGet = endpoint('/order/get')
export const orderCancel = endpoint('/order/cancel')
export const orderDelete = endpoint('/order/delete')
export const orderGetCustomizeFeeCost = endpoint('/order/getCustomizeFeeCost', surcharges)
export const tempGetWithShops = endpoint('/order/tempGetWithShops', orderCopy)
export const orderCancelPaid = endpoint('/order/cancel_paid')
export const canDelivery = endpoint('/order/canDelivery')

export const runChangeAddress = endpoint('/run/changeAddress')
export const runCreate = endpoint('/run/create', created)
export const runImages = endpoint('/run/images')
export const runCancel = endpoint('/run/cancel')
export const runIncreases = endpoint('/run/increases', rows)
export const runDelete = endpoint('/run/delete')
export const runGetRiderRoute = endpoint('/run/getRiderRoute', riderRoute)
export const runCalculatePrice = endpoint('/run/calculate_price', errandPrice)
export const runCancelPaid = endpoint('/run/cancel_paid')
export const runIncreaseSubmit = endpoint('/run/increase', is.code)

export const bargainGoods = endpoint('/bargain/goods', bargainPage)
export const bargainCates = endpoint('/bargain/cates', rows)
export const bargainRules = endpoint('/bargain/rules', ruleText)
export const bargainConfig = endpoint('/bargain/config', maybe())
export const bargainCreateOpen = endpoint('/bargain/createOpen', created)
export const bargainOpenDetail = endpoint('/bargain/openDetail', bargainTask)
export const bargainOpenDetailLogin = endpoint('/bargain/openDetailLogin', bargainTask)
export const bargainMyOpen = endpoint('/bargain/myOpen', bargainPage)
export const bargainUserBargain = endpoint('/bargain/userBargain', created)

export const customerRiderDistanceList = endpoint('/customer/riderDistanceList', nearbyRiders)
export const customerRiderDistanceListLimit = endpoint('/customer/riderDistanceListLimit')
export const customerRiderInfo = endpoint('/customer/riderInfo', riderPage)
export const customerRiderZanCancel = endpoint('/customer/riderZanCancel')
export const customerRiderZan = endpoint('/customer/riderZan')
export const getBroadcast = endpoint('/customer/getBroadcast', quiet(rows))
export const getRunPayReturnConfig = endpoint(
  '/customer/getRunPayReturnConfig',
  quiet(maybe({ rules: rows })),
)

export const grouponGoodList = endpoint('/groupon/goodList', groupMeals)
export const grouponRecommendShops = endpoint('/groupon/recommendShops', groupMealShops)
export const grouponRecommendGoods = endpoint('/groupon/recommendGoods')
export const grouponNearOpenList = endpoint('/groupon/nearOpenList', groupMeals)
export const grouponCateList = endpoint('/groupon/cateList', rows)
export const grouponOpenList = endpoint('/groupon/openList', rows)
export const grouponOpenDetail = endpoint('/groupon/openDetail', withId)
export const grouponGetConfig = endpoint('/groupon/getConfig', quiet(maybe()))
export const getPdbAmount = endpoint('/groupon/getPdbAmount', quiet(maybe()))

export const partnerGetConfig = endpoint('/market_partner/getConfig', maybe())
export const partnerUserReport = endpoint('/market_partner/userReport', maybe({ data: maybe() }))
export const partnerIncomeOrderList = endpoint('/market_partner/incomeOrderList', rowsWithin)
export const partnerUserTeam = endpoint('/market_partner/userTeam', rows)
export const partnerUserDetail = endpoint('/market_partner/userDetail', maybe())
export const partnerWithdraw = endpoint('/market_partner/withdraw')
export const partnerWithdrawLogs = endpoint('/market_partner/withdrawLogs', withdrawals)
export const partnerGetConfigRules = endpoint('/market_partner/getConfigRules', ruleText)

export const addressList = endpoint('/address/list', rows)
export const addressRemove = endpoint('/address/remove')
export const addressSetDefault = endpoint('/address/setDefault')
export const addressGetDefault = endpoint('/address/getDefault', maybe())
export const addressSave = endpoint('/address/save', created)
export const addressAllList = endpoint('/address/all', optional(addressGroups))

// prettier-ignore
export const getOrderPreinstallAddresses = endpoint('/agency/getOrderPreinstallAddresses', pointTree)
export const agencyGetCouponsV2 = endpoint('/agency/getCouponsV2', quiet(rows))

export const evaluateShopCreate = endpoint('/evaluate_shop/create')
export const evaluateShopSave = endpoint('/evaluate_shop/save')
export const evaluateShopGetOrderShops = endpoint('/evaluate_shop/getOrderShops', maybe())
export const evaluateShopGet = endpoint('/evaluate_shop/get', withId)
export const evaluateShopAll = endpoint('/evaluate_shop/all', rows)
export const evaluateShopGetShopEvaluateInfo = endpoint(
  '/evaluate_shop/getShopEvaluateInfo',
  maybe({ count: maybe() }),
)
export const evaluateShopGetShopEvaluateCount = endpoint('/evaluate_shop/getShopEvaluateCount')

export const exchangeUserDetail = endpoint('/market_exchange_store/userDetail', maybe())
export const exchangeExchange = endpoint('/market_exchange_store/exchange', created)
export const exchangeUserExchangeLogs = endpoint(
  '/market_exchange_store/userExchangeLogs',
  exchangeLogs,
)
export const exchangeUserExchangeLogDetail = endpoint(
  '/market_exchange_store/userExchangeLogDetail',
  exchangeLog,
)
export const exchangeInfoDetail = endpoint(
  '/market_exchange_store/exchangeInfoDetail',
  exchangeItem,
)
export const exchangeInfoList = endpoint('/market_exchange_store/exchangeInfoList', exchangeItems)
export const exchangeConfig = endpoint('/market_exchange_store/getConfig', maybe())

export const signGetConfig = endpoint('/market_sign_in/getConfig', streakRewards)
export const signUserDetail = endpoint('/market_sign_in/userDetail', maybe({ sign_in_data: rows }))
export const signContinuityRewardLogs = endpoint('/market_sign_in/continuityRewardLogs')
export const signSignIn = endpoint('/market_sign_in/signIn')
export const signTakeContinuityReward = endpoint('/market_sign_in/takeContinuityReward')
export const signSignInLogs = endpoint('/market_sign_in/signInLogs', rowsWithin)
export const signGetConfigRules = endpoint('/market_sign_in/getConfigRules', ruleText)

export const localGroupConfig = endpoint('/localGroup/config', maybe())
export const localGroupRules = endpoint('/localGroup/rules', ruleText)
export const localGroupGoods = endpoint('/localGroup/goods', rowsWithin)
export const localGroupCates = endpoint('/localGroup/cates', rows)
export const localGroupProcessing = endpoint('/localGroup/processing')
export const localGroupShops = endpoint('/localGroup/shops', rows)

export const redPacketRules = endpoint('/redPacket/rules', ruleText)
export const redPacketConfig = endpoint('/redPacket/config', quiet(maybe()))
export const redPacketProcessing = endpoint('/redPacket/processing', is.record())
export const redPacketDraw = endpoint('/redPacket/draw', created)
export const redPacketMy = endpoint('/redPacket/my')
export const redPacketGetRedPacketLogs = endpoint('/redPacket/getRedPacketLogs', rows)

export const turntableRules = endpoint('/turntable/rules', ruleText)
export const turntablePrizes = endpoint(
  '/turntable/prizes',
  optional(list(record({ id: is.code, image: optional(is.text) }))),
)
export const turntableDraw = endpoint('/turntable/draw', createdRecord)
export const turntableMyPrizes = endpoint('/turntable/myPrizes', rows)
export const turntableQualifies = endpoint('/turntable/qualifies', maybe())

export const getZoneInfo = endpoint('/user/getZoneInfo', quiet(maybe()))
export const getCustomSecondPageConfig = endpoint('/user/getCustomSecondPageConfig', is.record())
export const getShopingLogs = endpoint('/user/getShoppingLogs', quiet(rows))

export const gatherDiscountConfig = endpoint('/gatherDiscount/config', maybe())
export const gatherDiscountCates = endpoint('/gatherDiscount/cates', rows)
export const gatherDiscountGoods = endpoint('/gatherDiscount/goods', rowsWithin)
export const gatherDiscountProcessing = endpoint('/gatherDiscount/processing')
export const gatherDiscountRules = endpoint('/gatherDiscount/rules', ruleText)

export const rechargeGetConfig = endpoint('/market_member_store_value/getConfig', topUpConfig)
export const rechargeBalance = endpoint('/market_member_store_value/balance', quiet(maybe()))
export const rechargeChangeList = endpoint('/market_member_store_value/changeList', rows)
export const submitRecharge = endpoint(
  '/market_member_store_value/recharge',
  record({ id: is.code, amount }),
)
export const rechargeList = endpoint('/market_member_store_value/rechargeList', rows)

export const loginFakeAccount = endpoint('/login/account', signedUser)
export const loginMiniMobile = endpoint('/login/mini_mobile', maybe())

export const inviteUserList = endpoint(
  '/market_invite/userList',
  maybe({ list: rowsWithin, summary: maybe() }),
)
export const userBalanceChange = endpoint('/market_invite/userBalanceChange', rowsWithin)
export const marketInviteGetConfigRules = endpoint('/market_invite/getConfigRules', ruleText)

export const monthCardCreateOrder = endpoint('/market_month_card/createOrder', withId)
export const monthCardGetConfigOrigin = endpoint(
  '/market_month_card/getConfigOrigin',
  quiet(maybe({ coupon_config: rows })),
)
export const monthCardConfig = endpoint('/market_month_card/getConfig', savingsCard)
export const monthCardRules = endpoint('/market_month_card/getConfigRules', ruleText)

export const getRoomInfo = endpoint('/miniLive/getRoomInfo')
export const getWaitSyncRoomList = endpoint('/miniLive/getWaitSyncRoomList')
export const syncRoomStatus = endpoint('/miniLive/syncRoomStatus')
export const getLiveStreamingRoom = endpoint('/miniLive/getLiveStreamingRoom', rows)

export const vipLevelList = endpoint('/vip/levelList', quiet(rows))
export const vipLevelDetail = endpoint('/vip/levelDetail', levelRights)
export const vipGetConfig = endpoint('/vip/getConfig', levelConfig)
export const vipChangeList = endpoint('/vip/changeList', rowsWithin)

export const collectZanConfig = endpoint('/collectZan/config', maybe({ collect_rules: rows }))
export const collectZanSteps = endpoint('/collectZan/steps', maybe({ step1_images: texts }))
export const collectZanRules = endpoint('/collectZan/rules', ruleText)

export const complaintConfig = endpoint('/complaint/config', maybe())
export const complaintAdd = endpoint('/complaint/add')
export const complaintDetail = endpoint('/complaint/detail', maybe())

export const refundCreate = endpoint('/refund/create')
export const refundGetManyByOrder = endpoint('/refund/getManyByOrder', rows)
export const refundGetReason = endpoint('/refund/getReason', maybe())

export const seckillProcessing = endpoint(
  '/seckill/processing',
  maybe({ hours: rows, cates: rows }),
)
export const seckillGoodList = endpoint('/seckill/goodList', rowsWithin)
export const seckillRecommendGoods = endpoint('/seckill/recommendGoods')

export const getZoneByPid = endpoint('/zone/getZoneByPid', rows)
export const zoneVisitApply = endpoint('/zone/visit_apply')

export const apayIsSupport = endpoint('/apay/isSupport')
export const apayCreateurl = endpoint('/apay/createurl')

export const getProtocolUser = endpoint('/common/protocolUser', ruleText)

export const commonContact = endpoint('/contact/enterChat', record({ group_id: is.code }))
export const contactInfo = endpoint('/contact/info', quiet(maybe()))

export const cooperationAdd = endpoint('/cooperation/add')
export const cooperationContentType = endpoint('/cooperation/getContentType', texts)

export const takeMeal = endpoint('/diningbox/takeMeal', created)
export const getPickcode = endpoint('/diningbox/getPickcode', maybe())

export const evaluateShop = endpoint('/evaluate/shop')
export const evaluateRider = endpoint('/evaluate/rider')

export const getRiderEvaluateHandleResult = endpoint(
  '/notify/getRiderEvaluateHandleResult',
  quiet(maybe()),
)
export const getNoticeMsgList = endpoint('/notify/getNoticeMsgList', optional(is.list()))

export const getWithShopsOthersPay = endpoint('/orderOthersPay/getWithShopsOthersPay')
export const othersPayFail = endpoint('/orderOthersPay/othersPayFail')

export const rechargeGetOpenId = endpoint('/recharge/getOpenId', maybe())

export const runRefundCreate = endpoint('/run_refund/create')
export const runRefundGetManyByRun = endpoint('/run_refund/getManyByRun', rows)

export const shopAdGetConfig = endpoint('/shopAd/getConfig')
export const shopAdGetPositionList = endpoint('/shopAd/getPositionList')

export const getAnnounce = endpoint('/announce/newest', rows)

export const runExpressGetPriceRule = endpoint(
  '/express/getPriceRule',
  quiet(maybe({ rule: rows })),
)

export const ocrImage = endpoint('/ocr/ocrImage', pictureLines)

export const offlineCodeScan = endpoint('/offline_code/scan', is.code)

export const openGetPayMoney = endpoint('/open/getPayMoney', payPackages)

export const protocolPlatform = endpoint('/protocol/platform', ruleText)

export const recommendGetList = endpoint('/recommend/getList')

export const rtoken = endpoint('/rtoken/rtoken', quiet(maybe()))

export const getSendPrintSetting = endpoint(
  '/run_type/getSendPrintSetting',
  quiet(maybe({ print: rows })),
)

export const trackGet = endpoint('/track/get')

export const updateLatestBuyer = endpoint('/update/latestV2', maybe())
