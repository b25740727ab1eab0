/*
 * Turns server paths into typed functions that the app can call. A path goes through one of three
 * makers: `question` sends with `ask`, `endpoint` with `post`, and `listOrChange` picks between
 * the two on every call. The makers come from `callsBy`, which ties a path to the shape of its
 * reply. At call time the shape travels to the sender in the options, and the reply comes back
 * under the type that `ReplyOf` derives from the path. Loading the module only builds the
 * functions; their requests leave when they are called.
 */
import { is } from '@/platform/shape'
import type { Replies, ReplyOf, ShapeFor } from './replies'
import { ask, post, type PostOptions } from './service'
import { list, maybe, optional, quiet, record, rows, text, type ReplyShape } from './reading'
import {
  addresses,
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
  defaultAddress,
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
  recognisedAddress,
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

/** Defines calls to the operator's server. A path that has a type in `Replies` must give a shape. */
function callsBy(send: (path: string, fields?: Fields, options?: PostOptions) => Promise<unknown>) {
  // The path literal decides whether a shape is needed. If `Replies` has the path, the rest tuple
  // holds one `ShapeFor` argument, so `question('/home/getSlides')` without `rows` doesn't
  // compile. If it hasn't, the tuple is empty and giving a shape is the error, which is why
  // `homeAbout` passes none. To give such a path a shape, first add it to `Replies`.
  function define<Path extends string>(
    path: Path,
    ...shape: Path extends keyof Replies ? [ShapeFor<Path>] : []
  ): (fields?: Fields, options?: PostOptions) => Promise<ReplyOf<Path>>
  // Callers can't see this looser signature, where any string will do and the shape may be
  // missing. They are held to the one above, so the tie between path and shape is checked where a
  // call is defined.
  function define(path: string, shape?: ReplyShape) {
    // `shape` stands after the spread, so the one from the definition wins over a `shape` in the
    // caller's options, even when it is undefined. The spread makes a new object for each call and
    // leaves the caller's options unchanged.
    return (fields?: Fields, options?: PostOptions) =>
      send(path, fields, { ...options, shape } as PostOptions)
  }
  // Handing out the inner function keeps `send` bound while `Path` is inferred anew for each
  // definition. A type parameter on `callsBy` would fix one path for the whole maker.
  return define
}

/** A call that changes nothing at the server. */
const question = callsBy(ask)
/** Any other. */
const endpoint = callsBy(post)
/** One that lists all there is, or else changes it. */
const listOrChange = callsBy((path, fields, options) =>
  (fields?._ === 'all' ? ask : post)(path, fields, options),
)

/**
 * The names exported from here on hide equal names in `endpoints-with-logic`, because a module's
 * own exports win over `export *` without an error. Look there before adding one.
 */
export const getRiderGiveRewardConfig = question('/customer2/getRiderGiveRewardConfig')
/**
 * `Giev` is part of the path that is sent. Renaming the constant concerns its importers; changing
 * the string asks the server for another path.
 */
export const createRiderGievReward = endpoint('/customer2/createRiderGievReward')
export const getRiderGiveRewardLog = question('/customer2/getRiderGiveRewardLog')
export const getProxyPurchaseShopList = question('/customer2/getProxyPurchaseShopList', rows)
/**
 * `getShopCateList` under /home reads its reply with the same `categoryTree`, so a change to that
 * shape reaches both.
 */
export const getCatesByShop = question('/customer2/getCatesByShop', categoryTree)
export const getGoodsByCateId = question('/customer2/getGoodsByCateId', rows)
/**
 * This shop detail is read with `maybeWithId`, while `getShopInfo` under /home uses `withId`.
 * Moving a screen from one path to the other also changes how its reply is read.
 */
export const getShopDetail = question('/customer2/getShopDetail', maybeWithId)
export const getGoodsDetail = question('/customer2/getGoodsDetail', withId)
/**
 * Working out a price counts as a question, as in `runCalculatePrice`, so it can be repeated while
 * the customer changes the choice.
 */
export const calculateGoodsPrice = question('/customer2/calculateGoodsPrice', goodsPrice)
export const searchShopGoods = question('/customer2/searchShopGoods', rows)
export const miniPushGetInfo = question('/customer2/miniPushGetInfo', noticeTerms)
export const miniPushSubscribe = endpoint('/customer2/miniPushSubscribe')
export const miniPushReceiveReward = endpoint('/customer2/miniPushReceiveReward', created)
/**
 * The shape is built from the inside out: `record` describes an order whose `goods` are `rows`,
 * `list` makes it many, and `optional` wraps the whole reply and not the single order.
 */
export const getHistoryOrderList = question(
  '/customer2/getHistoryOrderList',
  optional(list(record({ goods: rows }))),
)
export const getHistoryOrderRefund = question('/customer2/getHistoryOrderRefund', rows)
/**
 * Past errands share `errandOrders` with the current ones, and a single past errand shares
 * `errandOrder` with `runGet`. A field that these shapes demand must therefore come from the
 * history paths too.
 */
export const getHistoryRunList = question('/customer2/getHistoryRunList', errandOrders)
export const getHistoryRunDetails = question('/customer2/getHistoryRunDetails', errandOrder)
export const getHistoryRunRefund = question('/customer2/getHistoryRunRefund', rows)
/**
 * `maybe` takes the fields and `quiet` wraps the finished shape. The later definitions that use
 * both keep this order.
 */
export const getCooperationImgs = question(
  '/customer2/getCooperationImgs',
  quiet(maybe({ imgs: texts })),
)
/**
 * `info` has a `maybe()` without fields, so the shape names nothing inside it. Code that comes to
 * rely on a field of `info` can name it in that inner call.
 */
export const getGroupShopList = question(
  '/customer2/getGroupShopList',
  maybe({ info: maybe(), shops: rows }),
)
export const getShopVipConfig = question('/customer2/getShopVipConfig', membership)
export const getShopVipChange = question('/customer2/getShopVipChange', rowsWithin)
export const getShopVipLimitUser = question('/customer2/getShopVipLimitUser')
export const getOrderRefundPartList = question('/customer2/getOrderRefundPartList', refundedParts)
export const orderUrge = endpoint('/customer2/orderUrge')
/**
 * The three time lists here share a shape but not a path. `runReserveTimeList` under /home is a
 * further path without a shape, and its name is close to `reserveTimeListRun`, so compare the
 * paths when choosing.
 */
export const reserveTimeList = question('/customer2/reserveTimeList', quiet(rows))
export const shopBusinessTimeList = question('/customer2/shopBusinessTimeList', quiet(rows))
export const reserveTimeListRun = question('/customer2/reserveTimeListRun', quiet(rows))
/**
 * The five errand lists from here on have a path for each state and one common shape, so tabs can
 * switch the call and keep the code that shows the rows.
 */
export const getRunOrders = question('/customer2/getRunOrders', errandOrders)
export const getPendingRunOrders = question('/customer2/getPendingRunOrders', errandOrders)
export const getCompletedRunOrders = question('/customer2/getCompletedRunOrders', errandOrders)
export const getCancelRunOrders = question('/customer2/getCancelRunOrders', errandOrders)
export const getRefundRunOrders = question('/customer2/getRefundRunOrders', errandOrders)
/**
 * Named like a check, but sent with `post`, as `verifyPhone` under /my is. Both count as changes
 * and not as questions.
 */
export const verifyPhoneSms = endpoint('/customer2/verifyPhoneSms')
export const getSalesManager = question('/customer2/getSalesManager', quiet(maybe()))
/**
 * The demo server wants a signed-in user for this and answers with `groupCardOf`, which takes the
 * fields from the merged settings of the zone.
 */
export const getChatGroupInfo = question('/customer2/getChatGroupInfo', groupCard)
/**
 * `ruleText` also reads the rule pages of bargains, sign-in, red packets and other features, so
 * one reader can serve them. A field that only one feature has would burden them all.
 */
export const getPrivacyProtocol = question('/customer2/getPrivacyProtocol', ruleText)
export const getDiyProtocolList = question('/customer2/getDiyProtocolList', quiet(rows))
export const getDiyProtocolDetails = question('/customer2/getDiyProtocolDetails', ruleText)
/**
 * The path is /customer2/aiAddress and lacks the `ocr` of the constant. Search for the path to
 * find the server's side and for the constant to find callers.
 */
export const ocrAiAddress = question('/customer2/aiAddress', recognisedAddress)
/**
 * Fetches an errand from /customer2, although the other calls that begin with `run` mostly go to
 * /run.
 */
export const runGet = question('/customer2/getRunOrderDetail', errandOrder)
/**
 * In spite of `get` this is sent with `post`, because a login isn't a mere question. The maker
 * tells how a call is sent; the prefix of the constant doesn't.
 */
export const getSmsLogin = endpoint('/customer2/smsLogin', created)
export const getMiniTemplatesList = question('/customer2/getMiniTemplates', quiet(is.list()))

export const campusInfoGetFaceComments = question('/campusInfo/getFaceComments', rowsWithin)
export const campusInfoFaceComment = endpoint('/campusInfo/faceComment', created)
export const campusInfoGetSetting = question('/campusInfo/getSetting')
export const campusInfoPositions = question('/campusInfo/positions')
/**
 * Each step of a task has its own path instead of a status field, so the caller chooses the
 * function by the step. None of these five passes a shape, so their paths have no type in
 * `Replies`.
 */
export const campusInfoTaskComplete = endpoint('/campusInfo/taskComplete')
export const campusInfoTaskRefundDenied = endpoint('/campusInfo/taskRefundDenied')
export const campusInfoTaskRefundAccept = endpoint('/campusInfo/taskRefundAccept')
export const campusInfoTaskCancel = endpoint('/campusInfo/taskCancel')
export const campusInfoTaskTake = endpoint('/campusInfo/taskTake')
/**
 * Most board calls from here on have a twin under /social_info with the same shape: `postTypes`,
 * `boardIndex`, `postType`, `changedPost` and others. A change to one of these shapes must suit
 * both boards.
 */
export const campusInfoGetTypeList = question('/campusInfo/getTypeList', postTypes)
export const campusInfoIndex = question('/campusInfo/index', boardIndex)
export const campusInfoGetType = question('/campusInfo/getType', postType)
export const campusInfoAdd = endpoint('/campusInfo/add', created)
export const campusInfoAll = question('/campusInfo/all', anyRows)
export const campusInfoMyList = question('/campusInfo/myList', anyRows)
export const campusInfoMyTakeList = question('/campusInfo/myTakeList', anyRows)
export const campusInfoCancel = endpoint('/campusInfo/cancel')
export const campusInfoRemove = endpoint('/campusInfo/remove')
export const campusInfoDetail = question('/campusInfo/detail', maybeWithId)
/**
 * The reply is read with `changedPost`, whereas collecting takes `is.anything`. Code that updates
 * a post from the reply has a described one to work with here, but not after collecting.
 */
export const campusInfoZan = endpoint('/campusInfo/zan', changedPost)
export const campusInfoCollect = endpoint('/campusInfo/collect', is.anything)
export const campusInfoSetDown = endpoint('/campusInfo/setDown')
export const campusInfoCollectList = question('/campusInfo/collectList', anyRows)
export const campusInfoSearch = question('/campusInfo/search', anyRows)
export const campusInfoHotKeys = question('/campusInfo/hotKeys', hotWords)
export const campusInfoComment = endpoint('/campusInfo/comment', created)
export const campusInfoCommentDelete = endpoint('/campusInfo/commentDelete', changedPost)
export const campusInfoUserAuthAdd = endpoint('/campusInfo/userAuthAdd')
export const campusInfoUserAuthEdit = endpoint('/campusInfo/userAuthEdit')
export const campusInfoUserAuthDetail = question('/campusInfo/userAuthDetail', maybe())
export const campusInfoUserAuthDel = endpoint('/campusInfo/userAuthDel')
export const campusInfoCampusChanges = question('/campusInfo/campusChanges', campusChanges)
export const campusInfoUserBalance = question('/campusInfo/userBalance', campusBalance)
/**
 * One path both lists and changes. `campusInfoCampusApply({ _: 'all' })` goes through `ask`; other
 * fields, or none, go through `post`, so forgetting `_` turns a look into a change. `rowsOrChange`
 * covers both replies because the path has a single type.
 */
export const campusInfoCampusApply = listOrChange('/campusInfo/campusApply', rowsOrChange)

export const getMarketConfig = question('/home/getMarketConfig', marketConfig)
/**
 * Searches all goods with a shape of its own. Within a shop there are `searchShopGood` here and
 * `searchShopGoods` under /customer2, one letter apart and both with `rows`, so an import of the
 * wrong one still compiles.
 */
export const searchGoods = question('/home/searchGoods', foundGoods)
export const searchKeywords = question('/home/searchKeywords')
export const getHotKeywords = question('/home/getHotKeywords', quiet(rows))
export const getShopTags = question('/home/getShopTags', quiet(rows))
export const getDumpGoods = question('/home/getDumpGoods', rows)
export const getTodayBestProducts = question('/home/getTodayBestProducts', rows)
export const getShopInfo = question('/home/getShopInfo', withId)
export const getCateWithGoodsByShop = question('/home/getCateWithGoodsByShop')
export const getShopCateList = question('/home/getShopCateList', categoryTree)
export const getCateWithGoods = question('/home/getCateWithGoods', rows)
export const getShopRequiredGoods = question('/home/getShopRequiredGoods', goodsGroups)
export const searchShopGood = question('/home/searchShopGood', rows)
export const getGoodInfo = question('/home/getGoodInfo', withId)
export const getGoodDump = question('/home/getGoodDump', allowance)
/**
 * This path has no shape, while `getRunTypesV2` reads `errandKinds`. Changing a caller from one to
 * the other changes the type of the reply, not only the address.
 */
export const getRunTypes = question('/home/getRunTypes')
export const getRunTypesV2 = question('/home/getRunTypesV2', errandKinds)
export const getRunTypesName = question('/home/getRunTypesName', quiet(maybe()))
export const runExpressSitesList = question('/home/runExpressSitesList', quiet(rows))
export const runReserveTimeList = question('/home/runReserveTimeList')
export const getRunTypeRules = question('/home/getRunTypeRules', quiet(maybe({ weight: rows })))
export const getHelps = question('/home/getHelps', helpCategories)
export const getHelpItem = question('/home/getHelpItem', article)
export const getFeedback = question('/home/getFeedback', feedback)
export const getOnlineRiders = question('/home/getOnlineRiders')
export const getSlides = question('/home/getSlides', rows)
/**
 * The calls with `God` are split over two prefixes: this one asks /home, while the items, the rule
 * and the batch call stand under /coupon.
 */
export const couponGods = question('/home/gods', couponBatches)
/**
 * The constant has the plural `Types`, the path the singular /home/getRunTypeOne.
 */
export const getRunTypesOne = question('/home/getRunTypeOne', errandType)
export const homeAbout = question('/home/about')

/**
 * Recommended, listed and joined clubs share `clubs`, so one list component fits all three. A
 * single club is read with `club` in `clubDetail`.
 */
export const clubRecommendClubs = question('/club/recommendClubs', clubs)
export const clubClubs = question('/club/clubs', clubs)
export const clubCates = question('/club/cates', rowsWithId)
export const clubActivityList = question('/club/activityList', rowsWithId)
export const clubMemberList = question('/club/memberList', rowsWithId)
export const clubMemberDetail = question('/club/memberDetail', withId)
export const clubMemberRoleChange = endpoint('/club/memberRoleChange')
export const clubMyJoinClubs = question('/club/myJoinClubs', clubs)
export const clubMyJoinActivityList = question('/club/myJoinActivityList', rowsWithId)
/**
 * No shape goes along with creating, updating or deleting an activity. A caller that needs a field
 * of the reply, such as a new id, should first give the path a type and a shape.
 */
export const clubActivityCreate = endpoint('/club/activityCreate')
export const clubActivityUpdate = endpoint('/club/activityUpdate')
export const clubActivityDelete = endpoint('/club/activityDelete')
export const clubActivityMemberList = question('/club/activityMemberList')
/**
 * Liking and unliking are two paths, as with `customerRiderZan` and its cancel call, so the caller
 * must know the present state to choose. /campusInfo/zan is a single path.
 */
export const clubActivityLike = endpoint('/club/activityLike')
export const clubActivityUnLike = endpoint('/club/activityUnLike')
export const clubActivityJoin = endpoint('/club/activityJoin')
export const clubDetail = question('/club/clubDetail', club)
export const clubCreate = endpoint('/club/clubCreate')
export const clubUserRole = question('/club/clubUserRole', maybe())
export const clubJoin = endpoint('/club/clubJoin')
export const clubUpdate = endpoint('/club/clubUpdate')

/**
 * The path has an underscore, /social_info, where the other board has /campusInfo. A line copied
 * from that block needs a new prefix in both the constant and the string.
 */
export const socialInfoGetTypeList = question('/social_info/getTypeList', postTypes)
export const socialInfoIndex = question('/social_info/index', boardIndex)
export const socialInfoGetType = question('/social_info/getType', postType)
export const socialInfoAdd = endpoint('/social_info/add', created)
export const socialInfoAll = question('/social_info/all', anyRows)
export const socialInfoMyList = question('/social_info/myList', anyRows)
export const socialInfoCancel = endpoint('/social_info/cancel')
export const socialInfoDetail = question('/social_info/detail', maybeWithId)
export const socialInfoZan = endpoint('/social_info/zan', changedPost)
export const socialInfoCollect = endpoint('/social_info/collect', is.anything)
export const socialInfoSetDown = endpoint('/social_info/setDown')
export const socialInfoCollectList = question('/social_info/collectList', anyRows)
export const socialInfoSearch = question('/social_info/search', anyRows)
export const socialInfoHotKeys = question('/social_info/hotKeys', hotWords)
export const socialInfoCompanyInfo = question('/social_info/companyInfo', maybe())
export const socialInfoCompanyVerify = endpoint('/social_info/companyVerify')
export const socialInfoPublicCompanyInfo = question('/social_info/publicCompanyInfo', maybe())
export const socialInfoComment = endpoint('/social_info/comment', created)
export const socialInfoCommentDelete = endpoint('/social_info/commentDelete', changedPost)
export const socialInfoRemove = endpoint('/social_info/remove')

export const couponGodItems = question('/coupon/godItems', rowsWithin)
export const couponGodRule = question('/coupon/godRule', ruleText)
export const couponGodBatch = endpoint('/coupon/godBatch', created)
export const couponBatchV2 = endpoint('/coupon/batchV2')
export const couponExpansion = endpoint('/coupon/expansion', createdRecord)
export const couponAll = question('/coupon/all', walletCoupons)
export const getUserUnUsedCouponsV2 = question('/coupon/getUserUnUsedCouponsV2', quiet(rows))
export const listByShopV2 = question('/coupon/listByShopV2', quiet(rows))
export const getExpansionCoupons = question('/coupon/getExpansionCoupons', expandableCoupons)
/**
 * Coupons come in several shapes: `walletCoupons` for /coupon/all, `couponOffers` here,
 * `orderCoupons` for the two calls below. A component that shows more than one of them can't count
 * on a common type.
 */
export const getUsableCoupons = question('/coupon/getUsableCoupons', couponOffers)
/**
 * Orders and errands ask different paths but share `orderCoupons`, so the choice of a coupon can
 * work alike for both.
 */
export const showUserOrderCoupons = question('/coupon/showUserOrderCoupons', orderCoupons)
export const showUserRunCoupons = question('/coupon/showUserRunCoupons', orderCoupons)

/**
 * Only the exact text 'all' in `_` makes this a question. `{ _: 'all' }` lists the favourites,
 * while `{ _: 'mine' }` or a call without fields is posted as a change.
 */
export const shopFavorites = listOrChange('/my/shopFavorites', rowsOrChange)
export const goodFavorites = listOrChange('/my/goodFavorites', rowsOrChange)
export const createEnter = endpoint('/my/createEnter')
export const saveProfile = endpoint('/my/saveProfile')
export const createFeedback = endpoint('/my/createFeedback')
export const feedbackTypes = question('/my/feedbackTypes', rows)
export const getSubscribeQrcode = question('/my/getSubscribeQrcode')
export const verifyPhone = endpoint('/my/verifyPhone')
/**
 * Some paths keep underscores, such as `has_remind`, `shutdown_account` and `cancel_paid`. They
 * are sent as written, so they mustn't be adapted to the camel case of the constants.
 */
export const hasRemind = question('/my/has_remind', quiet(maybe()))
export const shutdownAccount = endpoint('/my/shutdown_account')
export const myGetContact = question('/my/getContact', quiet(maybe()))

export const orderChangeAddress = endpoint('/order/changeAddress')
/**
 * Names `shops` as well as `goods`. The shape of `getHistoryOrderList` names only `goods`, so a
 * component for current and past orders can't count on `shops` in both.
 */
export const orderAll = question('/order/all', optional(list(record({ shops: rows, goods: rows }))))
export const orderGet = question('/order/get')
/**
 * A paid order has its own path in `orderCancelPaid`, so the caller must know the payment state
 * before it cancels. Errands have the same pair under /run.
 */
export const orderCancel = endpoint('/order/cancel')
export const orderDelete = endpoint('/order/delete')
export const orderGetCustomizeFeeCost = question('/order/getCustomizeFeeCost', surcharges)
export const tempGetWithShops = question('/order/tempGetWithShops', orderCopy)
export const orderCancelPaid = endpoint('/order/cancel_paid')
export const canDelivery = question('/order/canDelivery')

export const runChangeAddress = endpoint('/run/changeAddress')
export const runCreate = endpoint('/run/create', created)
export const runImages = endpoint('/run/images')
export const runCancel = endpoint('/run/cancel')
/**
 * One letter separates this from /run/increase, which `runIncreaseSubmit` uses. This one lists
 * through `ask`, the other changes through `post`, so the two strings must not be mixed up.
 */
export const runIncreases = question('/run/increases', rows)
export const runDelete = endpoint('/run/delete')
export const runGetRiderRoute = question('/run/getRiderRoute', riderRoute)
export const runCalculatePrice = question('/run/calculate_price', errandPrice)
export const runCancelPaid = endpoint('/run/cancel_paid')
/**
 * The shape is `is.code` itself and not a record around it as in `submitRecharge`, so the reply is
 * the value and has no `id` to read. `offlineCodeScan` works the same way.
 */
export const runIncreaseSubmit = endpoint('/run/increase', is.code)

export const bargainGoods = question('/bargain/goods', bargainPage)
export const bargainCates = question('/bargain/cates', rows)
export const bargainRules = question('/bargain/rules', ruleText)
export const bargainConfig = question('/bargain/config', maybe())
export const bargainCreateOpen = endpoint('/bargain/createOpen', created)
/**
 * A task can be asked for by this path or by the one ending in `Login`. Both use `bargainTask`, so
 * a screen can change the path and keep the rest of its code.
 */
export const bargainOpenDetail = question('/bargain/openDetail', bargainTask)
export const bargainOpenDetailLogin = question('/bargain/openDetailLogin', bargainTask)
export const bargainMyOpen = question('/bargain/myOpen', bargainPage)
export const bargainUserBargain = endpoint('/bargain/userBargain', created)

export const customerRiderDistanceList = question('/customer/riderDistanceList', nearbyRiders)
/**
 * Has no shape, unlike `customerRiderDistanceList` above with `nearbyRiders`, so it can't simply
 * take that call's place.
 */
export const customerRiderDistanceListLimit = question('/customer/riderDistanceListLimit')
export const customerRiderInfo = question('/customer/riderInfo', riderPage)
export const customerRiderZanCancel = endpoint('/customer/riderZanCancel')
export const customerRiderZan = endpoint('/customer/riderZan')
export const getBroadcast = question('/customer/getBroadcast', quiet(rows))
export const getRunPayReturnConfig = question(
  '/customer/getRunPayReturnConfig',
  quiet(maybe({ rules: rows })),
)

/**
 * The meals on offer and the open groups nearby share `groupMeals`, although `grouponOpenList`
 * reads plain `rows`.
 */
export const grouponGoodList = question('/groupon/goodList', groupMeals)
export const grouponRecommendShops = question('/groupon/recommendShops', groupMealShops)
export const grouponRecommendGoods = question('/groupon/recommendGoods')
export const grouponNearOpenList = question('/groupon/nearOpenList', groupMeals)
export const grouponCateList = question('/groupon/cateList', rows)
export const grouponOpenList = question('/groupon/openList', rows)
export const grouponOpenDetail = question('/groupon/openDetail', withId)
export const grouponGetConfig = question('/groupon/getConfig', quiet(maybe()))
export const getPdbAmount = question('/groupon/getPdbAmount', quiet(maybe()))

export const partnerGetConfig = question('/market_partner/getConfig', maybe())
/**
 * The nested `data` gets a `maybe()` of its own; the outer one alone would leave that field out of
 * the description.
 */
export const partnerUserReport = question('/market_partner/userReport', maybe({ data: maybe() }))
export const partnerIncomeOrderList = question('/market_partner/incomeOrderList', rowsWithin)
export const partnerUserTeam = question('/market_partner/userTeam', rows)
export const partnerUserDetail = question('/market_partner/userDetail', maybe())
export const partnerWithdraw = endpoint('/market_partner/withdraw')
export const partnerWithdrawLogs = question('/market_partner/withdrawLogs', withdrawals)
export const partnerGetConfigRules = question('/market_partner/getConfigRules', ruleText)

export const addressList = question('/address/list', addresses)
export const addressRemove = endpoint('/address/remove')
export const addressSetDefault = endpoint('/address/setDefault')
export const addressGetDefault = question('/address/getDefault', defaultAddress)
export const addressSave = endpoint('/address/save', created)
/**
 * Reads groups, where `addressList` reads `addresses`, so it isn't a longer version of that list
 * and code for one doesn't fit the other.
 */
export const addressAllList = question('/address/all', optional(addressGroups))

// prettier-ignore
export const getOrderPreinstallAddresses = question('/agency/getOrderPreinstallAddresses', pointTree)
export const agencyGetCouponsV2 = question('/agency/getCouponsV2', quiet(rows))

export const evaluateShopCreate = endpoint('/evaluate_shop/create')
export const evaluateShopSave = endpoint('/evaluate_shop/save')
export const evaluateShopGetOrderShops = question('/evaluate_shop/getOrderShops', maybe())
export const evaluateShopGet = question('/evaluate_shop/get', withId)
export const evaluateShopAll = question('/evaluate_shop/all', rows)
/**
 * Here `count` is part of the shop's review info. `evaluateShopGetShopEvaluateCount` is a separate
 * path without a shape.
 */
export const evaluateShopGetShopEvaluateInfo = question(
  '/evaluate_shop/getShopEvaluateInfo',
  maybe({ count: maybe() }),
)
export const evaluateShopGetShopEvaluateCount = question('/evaluate_shop/getShopEvaluateCount')

export const exchangeUserDetail = question('/market_exchange_store/userDetail', maybe())
export const exchangeExchange = endpoint('/market_exchange_store/exchange', created)
/**
 * The list and the single entry have separate shapes, as do `exchangeItems` and `exchangeItem`
 * below. A field that both screens need has to be in both shapes.
 */
export const exchangeUserExchangeLogs = question(
  '/market_exchange_store/userExchangeLogs',
  exchangeLogs,
)
export const exchangeUserExchangeLogDetail = question(
  '/market_exchange_store/userExchangeLogDetail',
  exchangeLog,
)
export const exchangeInfoDetail = question(
  '/market_exchange_store/exchangeInfoDetail',
  exchangeItem,
)
export const exchangeInfoList = question('/market_exchange_store/exchangeInfoList', exchangeItems)
export const exchangeConfig = question('/market_exchange_store/getConfig', maybe())

export const signGetConfig = question('/market_sign_in/getConfig', streakRewards)
export const signUserDetail = question('/market_sign_in/userDetail', maybe({ sign_in_data: rows }))
export const signContinuityRewardLogs = question('/market_sign_in/continuityRewardLogs')
export const signSignIn = endpoint('/market_sign_in/signIn')
export const signTakeContinuityReward = endpoint('/market_sign_in/takeContinuityReward')
export const signSignInLogs = question('/market_sign_in/signInLogs', rowsWithin)
export const signGetConfigRules = question('/market_sign_in/getConfigRules', ruleText)

export const localGroupConfig = question('/localGroup/config', maybe())
export const localGroupRules = question('/localGroup/rules', ruleText)
export const localGroupGoods = question('/localGroup/goods', rowsWithin)
export const localGroupCates = question('/localGroup/cates', rows)
export const localGroupProcessing = question('/localGroup/processing')
export const localGroupShops = question('/localGroup/shops', rows)

export const redPacketRules = question('/redPacket/rules', ruleText)
export const redPacketConfig = question('/redPacket/config', quiet(maybe()))
export const redPacketProcessing = question('/redPacket/processing', is.record())
/**
 * A draw belongs to `post`: repeating it means another draw, not another look at the first. The
 * turntable's draw reads `createdRecord` instead of `created`.
 */
export const redPacketDraw = endpoint('/redPacket/draw', created)
export const redPacketMy = question('/redPacket/my')
export const redPacketGetRedPacketLogs = question('/redPacket/getRedPacketLogs', rows)

export const turntableRules = question('/turntable/rules', ruleText)
/**
 * A prize needs an `id`, but its `image` is `optional`, so one without a picture still fits. The
 * outer `optional` concerns the list as a whole.
 */
export const turntablePrizes = question(
  '/turntable/prizes',
  optional(list(record({ id: is.code, image: optional(text) }))),
)
export const turntableDraw = endpoint('/turntable/draw', createdRecord)
export const turntableMyPrizes = question('/turntable/myPrizes', rows)
export const turntableQualifies = question('/turntable/qualifies', maybe())

/**
 * The demo server answers with `zones`, which holds one zone in spite of the plural, and
 * `diy_page_style`. It refuses an unknown `zone_id`.
 */
export const getZoneInfo = question('/user/getZoneInfo', quiet(maybe()))
export const getCustomSecondPageConfig = question('/user/getCustomSecondPageConfig', is.record())
/**
 * The constant has one `p` in `Shoping` and the path two, so a search for one doesn't find the
 * other.
 */
export const getShopingLogs = question('/user/getShoppingLogs', quiet(rows))

export const gatherDiscountConfig = question('/gatherDiscount/config', maybe())
export const gatherDiscountCates = question('/gatherDiscount/cates', rows)
export const gatherDiscountGoods = question('/gatherDiscount/goods', rowsWithin)
export const gatherDiscountProcessing = question('/gatherDiscount/processing')
export const gatherDiscountRules = question('/gatherDiscount/rules', ruleText)

/**
 * The top-up calls here go to /market_member_store_value. `rechargeGetOpenId` further down has the
 * same prefix in its name but goes to /recharge, and through `post`.
 */
export const rechargeGetConfig = question('/market_member_store_value/getConfig', topUpConfig)
export const rechargeBalance = question('/market_member_store_value/balance', quiet(maybe()))
export const rechargeChangeList = question('/market_member_store_value/changeList', rows)
/**
 * The reply is described by `id` and `amount`, where many creating calls make do with `created`.
 * Code that goes on to the payment can take the sum from the reply.
 */
export const submitRecharge = endpoint(
  '/market_member_store_value/recharge',
  record({ id: is.code, amount }),
)
export const rechargeList = question('/market_member_store_value/rechargeList', rows)

export const loginFakeAccount = endpoint('/login/account', signedUser)
export const loginMiniMobile = endpoint('/login/mini_mobile', maybe())

/**
 * The rows aren't the reply itself: they lie within `list`, beside a `summary`. In
 * `userBalanceChange` below, `rowsWithin` is the whole shape, so its rows are one level higher.
 */
export const inviteUserList = question(
  '/market_invite/userList',
  maybe({ list: rowsWithin, summary: maybe() }),
)
export const userBalanceChange = question('/market_invite/userBalanceChange', rowsWithin)
export const marketInviteGetConfigRules = question('/market_invite/getConfigRules', ruleText)

export const monthCardCreateOrder = endpoint('/market_month_card/createOrder', withId)
/**
 * The card has two configurations. This path ends in `getConfigOrigin` and names `coupon_config`;
 * `monthCardConfig` asks getConfig and reads `savingsCard`, so neither can replace the other.
 */
export const monthCardGetConfigOrigin = question(
  '/market_month_card/getConfigOrigin',
  quiet(maybe({ coupon_config: rows })),
)
export const monthCardConfig = question('/market_month_card/getConfig', savingsCard)
export const monthCardRules = question('/market_month_card/getConfigRules', ruleText)

export const getRoomInfo = question('/miniLive/getRoomInfo')
export const getWaitSyncRoomList = question('/miniLive/getWaitSyncRoomList')
export const syncRoomStatus = endpoint('/miniLive/syncRoomStatus')
export const getLiveStreamingRoom = question('/miniLive/getLiveStreamingRoom', rows)

export const vipLevelList = question('/vip/levelList', quiet(rows))
export const vipLevelDetail = question('/vip/levelDetail', levelRights)
export const vipGetConfig = question('/vip/getConfig', levelConfig)
export const vipChangeList = question('/vip/changeList', rowsWithin)

export const collectZanConfig = question('/collectZan/config', maybe({ collect_rules: rows }))
export const collectZanSteps = question('/collectZan/steps', maybe({ step1_images: texts }))
export const collectZanRules = question('/collectZan/rules', ruleText)

export const complaintConfig = question('/complaint/config', maybe())
export const complaintAdd = endpoint('/complaint/add')
export const complaintDetail = question('/complaint/detail', maybe())

export const refundCreate = endpoint('/refund/create')
export const refundGetManyByOrder = question('/refund/getManyByOrder', rows)
export const refundGetReason = question('/refund/getReason', maybe())

/**
 * Hours and categories come together in one reply. The goods are a separate question,
 * `seckillGoodList`.
 */
export const seckillProcessing = question(
  '/seckill/processing',
  maybe({ hours: rows, cates: rows }),
)
export const seckillGoodList = question('/seckill/goodList', rowsWithin)
export const seckillRecommendGoods = question('/seckill/recommendGoods')

/**
 * The demo server goes by `pid`: none or '0' gives the provinces, '11' the cities of the first
 * one, '1111' the districts of its first city, and an unknown id an empty list.
 */
export const getZoneByPid = question('/zone/getZoneByPid', rows)
/**
 * The demo server wants a signed-in user and refuses the request if `remarks` is empty or
 * `new_zone` is unknown.
 */
export const zoneVisitApply = endpoint('/zone/visit_apply')

export const apayIsSupport = question('/apay/isSupport')
export const apayCreateurl = endpoint('/apay/createurl')

export const getProtocolUser = question('/common/protocolUser', ruleText)

/**
 * Entering a chat is sent with `post`, and `group_id` is the one field that the shape names, so
 * further fields must be added before code relies on them.
 */
export const commonContact = endpoint('/contact/enterChat', record({ group_id: is.code }))
export const contactInfo = question('/contact/info', quiet(maybe()))

export const cooperationAdd = endpoint('/cooperation/add')
export const cooperationContentType = question('/cooperation/getContentType', texts)

export const takeMeal = endpoint('/diningbox/takeMeal', created)
export const getPickcode = question('/diningbox/getPickcode', maybe())

/**
 * Goes to /evaluate/shop, with a slash, while the shop reviews further up go to /evaluate_shop,
 * with an underscore. The two prefixes are separate sets of paths.
 */
export const evaluateShop = endpoint('/evaluate/shop')
export const evaluateRider = endpoint('/evaluate/rider')

export const getRiderEvaluateHandleResult = question(
  '/notify/getRiderEvaluateHandleResult',
  quiet(maybe()),
)
/**
 * `is.list()` says nothing about the entries. If their fields matter, `list(record({ ... }))` can
 * describe them, as it does for `turntablePrizes`.
 */
export const getNoticeMsgList = question('/notify/getNoticeMsgList', optional(is.list()))

export const getWithShopsOthersPay = question('/orderOthersPay/getWithShopsOthersPay')
export const othersPayFail = endpoint('/orderOthersPay/othersPayFail')

export const rechargeGetOpenId = endpoint('/recharge/getOpenId', maybe())

/**
 * Refunds of errands have their own prefix. The pair of creating and listing matches /refund, so
 * the caller must choose by the kind of order.
 */
export const runRefundCreate = endpoint('/run_refund/create')
export const runRefundGetManyByRun = question('/run_refund/getManyByRun', rows)

export const shopAdGetConfig = question('/shopAd/getConfig')
export const shopAdGetPositionList = question('/shopAd/getPositionList')

export const getAnnounce = question('/announce/newest', rows)

export const runExpressGetPriceRule = question(
  '/express/getPriceRule',
  quiet(maybe({ rule: rows })),
)

export const ocrImage = question('/ocr/ocrImage', pictureLines)

export const offlineCodeScan = endpoint('/offline_code/scan', is.code)

export const openGetPayMoney = question('/open/getPayMoney', payPackages)

export const protocolPlatform = question('/protocol/platform', ruleText)

export const recommendGetList = question('/recommend/getList')

/**
 * Sent with `post`, although its shape, `quiet(maybe())`, is otherwise used with questions here.
 */
export const rtoken = endpoint('/rtoken/rtoken', quiet(maybe()))

export const getSendPrintSetting = question(
  '/run_type/getSendPrintSetting',
  quiet(maybe({ print: rows })),
)

export const trackGet = question('/track/get')

/**
 * Callers import the constant, so a move to another version of the path changes this string and
 * its entry in `Replies`, not the callers' imports.
 */
export const updateLatestBuyer = question('/update/latestV2', maybe())
