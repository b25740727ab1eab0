import type { Path } from './routes'

/** An id, a code or an amount, as the server sent it. */
type Code = string | number

/** Any screen may get these from a shared link or a scanned code. */
interface Entry {
  is_share?: boolean | Code
  auth_id?: Code
  zone_id?: Code
  market_invite_uid?: Code
}

interface Login {
  /** "goBack" returns to the previous screen even after an expired login. */
  type?: string
  /** -1 when the login has expired. */
  api_status?: number
}

interface Shop {
  shop_id: Code
  cate_id?: Code
  scene?: 'scanCode' | 'localGroup'
  table_id?: Code
}

interface TypeOfPosts {
  id: Code
  /** The type's name. */
  title?: string
}

interface PostForm {
  /** The type of post. */
  id: Code
  /** An earlier post that the form starts from. */
  long_id?: Code
}

/** Of a screen where the customer must choose something first. */
interface Detour {
  /** The screen that they came for, which opens after the choice. */
  then?: string
}

interface OfClub {
  club_id: Code
}

interface Reorder {
  id: Code
  /** Repeats the order as soon as it has loaded. */
  againOrders?: 1
}

/**
 * The query of each screen. It types both `route`, which builds the address, and `useQuery`, which
 * reads it. A screen that isn't listed takes no query of its own.
 */
interface Queries {
  '/pages/index/index': {
    /** The text of a scanned code. */
    q?: string
    scene?: string
    /** Goes on to the shop `shop_id`. */
    jumpType?: 'shop'
    shop_id?: Code
    invite_type?: string
    is_debug?: 1
  }
  '/pages/tabbar/rider-index': { invite_type?: string }
  '/pages/live-player-plugin': { room_id: Code }

  '/pages/shop/shop': Shop & { coupon_from?: Code; vfrom?: string }
  '/pages/shop/shop-proxy': Shop & { type_id: Code }
  '/pages/shop/goods': {
    good_id: Code
    groupon_open_id?: Code
    is_gether?: Code
    seckill_id?: Code
    date?: Code
    hour?: Code
    vfrom?: string
  }
  '/pages/shop/goods-proxy': { good_id: Code; type_id: Code }
  '/pages/shop/search-goods': { shop_id: Code }
  '/pages/shop/search-goods-proxy': { shop_id: Code; type_id: Code }
  '/pages/shop/shop-vip': { shop_id: Code; is_favorite?: boolean | Code }
  '/pages/shop/shop-vip-growth-list': { shop_id: Code }
  /** `enable` is the kind of remark: "text" or "voice". */
  '/pages/shop/remark': { enable?: string }
  '/pages/shop/license': { shop_id: Code; type: string }
  '/pages/shop/search': { keyword?: string; shop_id?: 0 }
  '/pages/shop/type_list': { tag_id?: Code; title?: string }
  '/pages/shop/group-shop-list': { group_mark: string }

  '/pages/orders/settlement/settlement': {
    shop_id: Code
    /** The goods of a deal. Without it, the shop's cart is ordered. */
    good_id?: Code
    from?: 'groupon' | 'seckill' | 'bargain' | 'gather'
    common_from?: 'localGroup'
    groupon_open_id?: Code
    groupon_good_count?: number
    is_alone_buy?: true
  }
  '/pages/orders/settlement/deliveryPrice': {
    self_send?: Code
    open_self_send_ridefee?: Code
    open_shop_order_rule?: Code
    shop_id?: Code
  }
  '/pages/orders/orders': { from?: 'my' }
  '/pages/orders/viewOrder': Reorder & { from?: 'pickCode'; shop_id?: Code }
  '/pages/orders/refundList': { from?: 'history' }
  '/pages/orders/rebates': { order_id: Code; isPocketOrder?: boolean }
  '/pages/orders/evaluate/shopList': { id: Code; status: Code; from?: 'history' }
  /** `evaluate_id` is 0 for a new review. */
  '/pages/orders/evaluate/evaluate': { id: Code; evaluate_id: Code }
  /** `kind` is 1 for an errand. */
  '/pages/orders/evaluate/evaluate_rider': {
    id: Code
    kind?: 1
    is_driver?: 1
    evaluate_id?: Code
    from?: 'history'
  }

  '/pages/rider/form': {
    /** The type of errand. */
    id: Code
    /**
     * What sets it apart from the next errand of its type: the earlier one that it repeats, or the shop of
     * a merchant's code.
     */
    of?: Code
    /** The shop where the runner buys. */
    shop_id?: Code
    /** 1: the pickup address comes from a merchant's code and stays as it is. */
    fromMerchantCode?: 1
  }
  '/pages/rider/proxy-shop-list': { type_id: Code }
  /** `index` names the parcel to edit; without it a new one is entered. */
  '/pages/rider/add-express': { index?: number }
  '/pages/rider/order/view': Reorder & { from?: string }
  '/pages/rider/order/run_detailed': { from?: 'order-detail' }
  '/pages/rider/order/refund_detail': { run_id: Code; from?: 'history' }
  '/pages/rider/order/run_money_record': { id: Code }
  /** Opened from outside the app only. `mark` is the operator. */
  '/pages/rider/rider-route': { run_id: Code; mark?: string }
  '/pages/rider/perfect-address': {
    id: Code
    form_name?: 'rider' | 'receive'
    /** Set, along with the fields below, when the screen is opened by a merchant's QR code. */
    type?: 'runPerfectAddress'
    shop_name?: string
    address?: string
    coordinate?: string
    formattedAddress?: string
    phone?: string
  }

  '/pages/user/address/new-address': {
    from?: 'userIndex' | 'deliveryOrder' | 'runOrder'
    /** The slot of the errand form that the address is for. */
    addressType?: string
  }
  '/pages/user/address/new-add': {
    /** With `is_rider`, the slot of the errand form that the saved address goes to. */
    type: 'add' | 'edit' | 'rider' | 'receive'
    is_rider?: true
    /** The type of errand that a new address is for. */
    of?: Code
    id?: Code
    kind?: Code
  }
  '/pages/user/address/pre-address': {
    from: 'deliveryOrder' | 'run'
    self_send?: Code
    shop_id?: Code
    time?: Code
    addressType?: string
  }
  '/pages/user/help/view': { id: Code }
  '/pages/user/history-detail-run': { id: Code }
  '/pages/user/history-detail-wm': { id: Code }
  '/pagesChat/online-chat/online-chat': { group_id: Code; from?: 'history' }
  '/pages/user/complaint/complaint-add': { id: Code; type: 'delivery' | 'run'; from?: 'history' }
  '/pages/user/complaint/complaint-status': { id: Code; kind: 'ORDER' | 'RUN'; from?: 'history' }
  '/pages/user/cooperation/cooperation-index': { from?: 'zone-list-2' }
  '/pages/user/cooperation/cooperation-image': { type?: 'cooperationImage' }
  '/pages/user/cooperation/cooperation-submit': { type?: 'cooperationSubmit' }

  '/pagesBargain/bargain-task': { bargain_open_id: Code }
  '/pagesClub/club-activity-create': OfClub
  '/pagesClub/club-activity-detail': { id: Code }
  '/pagesClub/club-activity-list': OfClub
  '/pagesClub/club-bg-image': OfClub
  '/pagesClub/club-cate-club-list': { id: Code; title?: string }
  '/pagesClub/club-detail': OfClub
  '/pagesClub/club-manage': OfClub
  '/pagesClub/club-member-manage': OfClub
  '/pagesClub/club-member-manage-item': Partial<OfClub & { member_id: Code }>
  '/pagesClub/club-recruit-manage': OfClub
  '/pagesCampusInfo/all-list': TypeOfPosts
  '/pagesCampusInfo/face-comment-list': { id: Code; is_anonymous: Code }
  '/pagesCampusInfo/my-task-order-detail': { long_id: Code }
  '/pagesCampusInfo/service-order-detail': { long_id: Code }
  '/pagesCampusInfo/service-order-list': { id: Code; is_task?: Code }
  '/pagesCampusInfo/service-search': { placeholder?: string }
  '/pagesCampusInfo/submit-forms': PostForm

  '/pagesCommon/announce-list': { type: 0 | 1 | 2 | 3 }
  '/pagesCommon/common-rule': { type: string; id?: Code; title?: string }
  '/pagesCommon/index-2': { custom_page_id: Code }
  '/pagesCommon/ocr-address-list': { address?: string }
  '/pagesCommon/pre-address-list': Detour & { type?: 'select' }
  '/pagesCommon/today-hot-list': { min_price?: Code }
  '/pagesCommon/web': { title?: string }
  '/pagesCommon/zone-list-1': Detour
  '/pagesCommon/zone-list-2': Detour

  '/pagesCoupon/swell-coupon': { from?: 'take' | 'run' }
  '/pagesExchange/exchange-detail/exchange-detail': { third_exchange_id: Code }
  '/pagesExchange/exchange-order-detail/exchange-order-detail': {
    quantity: number
    third_exchange_id: Code
  }
  '/pagesExchange/exchange-success/exchange-success': { id: Code }

  '/pagesGroup/group-success/group-success': { id: Code }
  '/pagesLocalGroup/goods-list/goods-list': { shop_id?: Code }

  '/pagesLogin/complaint-text/complaint-text': { id: Code }
  '/pagesLogin/login/login': Login
  '/pagesLogin/mobile-login/mobile-login': Login
  '/pagesLogin/bind-phone/bind-phone': Pick<Login, 'type'>

  '/pagesMember/open-member/open-member': { from?: 'order' }

  '/pagesPay/app-wxpay': { payInfo: string }
  '/pagesPay/offline-code-pay': { shop_id: Code; shop_name: string }
  '/pagesPay/pay-success': { id: Code; from: 'take' | 'run' }

  '/pagesRecharge/external-recharge/app-recharge': {
    /** Cents. */
    pay_money?: Code
    platform_name?: string
    out_trade_no?: Code
    /** "appid:" and the id of the mini-program that must take the payment. */
    source?: string
  }
  '/pagesRecharge/external-recharge/third-recharge': {
    recharge_code?: string
    platform_name?: string
    /** The amounts to choose from, in cents and joined by commas. */
    moneys?: string
    /** The one to begin with. */
    pay_money?: Code
    body?: string
    shop_id?: Code
  }
  '/pagesRedPacket/red-packet-index/red-packet-index': { group_key?: string }
  '/pagesRider/rider-detail': { id: Code; from?: 'select' }
  '/pagesRider/rider-select': { shop_id?: Code }
  '/pagesSocialInfo/all-list/all-list': TypeOfPosts
  '/pagesSocialInfo/company/company-info-detail': { uid: Code }
  '/pagesSocialInfo/service-order-detail/service-order-detail': { long_id: Code }
  '/pagesSocialInfo/service-order-list/service-order-list': { id: Code }
  '/pagesSocialInfo/service-search/service-search': { placeholder?: string }
  '/pagesSocialInfo/submit-forms/submit-forms': PostForm
  '/pagesVip/vip-detail': { index?: number }
}

type KeysOf<T> = T extends unknown ? keyof T : never

/** The values that a caller passes to open the screen. */
export type QueryValues<P extends Path> = Entry & (P extends keyof Queries ? Queries[P] : unknown)

/** Refuses keys that the screen doesn't take, also those that come in a variable or a spread. */
export type NoOtherKeys<Given, P extends Path> = {
  [Key in Exclude<KeysOf<Given>, KeysOf<QueryValues<P>>>]?: never
}

/** The query as the screen reads it. An address can be pasted, so any value may be odd or missing. */
export type QueryOf<P extends Path> = { [Key in keyof Entry | KeysOf<QueryValues<P>>]?: string }

type NeedsQuery = {
  [P in keyof Queries]: object extends QueryValues<P> ? never : P
}[keyof Queries]

declare const checked: unique symbol

/** An address that can be opened: the path of a screen that needs no query, or a result of `route`. */
export type Url = Exclude<Path, NeedsQuery> | (string & { [checked]: true })
