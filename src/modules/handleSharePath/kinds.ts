/*
 * Maps a kind of share card to a function that turns the shared record into a draft: the path to
 * open, its query, a title and a picture. `init` in `index.ts` picks the function by kind, puts
 * the common parameters before the draft's query, signs the title and resolves the picture. Small
 * helpers build the recurring parts, and a draft is put together by spreading them. The store and
 * the saved campaign are read when a card is made, so a card follows their current state.
 */
import { getData } from '@/common/fun'
import { campaignPages } from '@/common/route/campaigns'
import type { NoOtherKeys, QueryValues } from '@/platform/stack/queries'
import { home, type Path } from '@/platform/stack/routes'
import { useStore } from '@/store'
import type { Code } from '@/store/types'

/**
 * The fields that share cards are built from. They come from the shared record or from the screen.
 */
export interface ShareRecord {
  /**
   * What it identifies depends on the kind: for `shop` the shop, for `goods` the goods, but for
   * `groupon-goods` the opened group, sent as `groupon_open_id`, while `good_id` names the goods.
   */
  id?: Code
  title?: string
  image?: string
  name?: string
  image_url?: string
  image_share?: string
  /** The card's picture that the app has drawn. */
  miniAppShareImg?: string
  good?: { title?: string; image?: string } | null
  good_id?: Code
  shop_id?: Code
  long_id?: Code
  tag_id?: Code
  type_id?: Code
  type?: string
  group_key?: string
  bargain_open_id?: Code
  custom_page_id?: Code
  invite_type?: string
  /**
   * Used by `today-hot-list`, which puts it on the card as well as into the link. The number 0 or
   * an empty text stays out of the link.
   */
  min_price?: Code
}

/**
 * Works on each path of a union: '/pagesCommon/common-rule' becomes 'pagesCommon/common-rule'.
 */
type WithoutSlash<P> = P extends `/${infer Rest}` ? Rest : never

/**
 * Only the path is required. `init` spreads `query` after the common parameters, so a key of the
 * same name would replace theirs, and it copies fields that it doesn't take out itself, such as
 * `min_price`, onto the card.
 */
export interface Draft {
  path: Path | WithoutSlash<Path>
  query?: object
  title?: string
  image?: string
  min_price?: Code
}

/** Pairs a path with a type-checked query. Missing values go into the link as empty strings. */
const opens = <P extends Path, Given extends Partial<QueryValues<P>>>(
  path: P,
  query: Given & NoOtherKeys<Given, P>,
) => ({ path, query })

/**
 * `slice` returns a plain string, hence the cast. It cuts the first character whatever it is, so
 * the path has to start with "/".
 */
const withoutSlash = ({ path, query }: { path: Path; query: object }) => ({
  path: path.slice(1) as WithoutSlash<Path>,
  query,
})

/** Falls back to the title and picture of the running invitation campaign. */
const invitation = ({ title, image }: ShareRecord = {}) => ({
  title: title || getData('share_title'),
  image: image || getData('share_img'),
})

/**
 * Picks the two fields instead of spreading the record, whose other fields, such as `id`, would
 * otherwise end up on the finished card.
 */
const titled = ({ title, image }: ShareRecord) => ({ title, image })

/**
 * `||` also passes over an empty `image_share`. The record's plain `image` is not used here.
 */
const pictured = ({ title, image_share, miniAppShareImg }: ShareRecord) => ({
  title,
  image: image_share || miniAppShareImg,
})

const bargains = (record: ShareRecord) => ({
  path: campaignPages.bargainGoodsList.page,
  ...titled(record),
})

/** What the card of each kind opens and shows. */
export const kinds = {
  // Opens the home screen if the operator offers delivery, otherwise the riders' tab. Without an
  // `invite_type` the query stays empty, as a missing value would still leave `invite_type=` in
  // the link.
  index: record => ({
    ...opens(
      useStore().offers.isDelivery ? home : '/pages/tabbar/rider-index',
      record.invite_type ? { invite_type: record.invite_type } : {},
    ),
    ...invitation(record),
  }),
  'take-index': () => ({ path: home, ...invitation() }),
  'index-2': ({ custom_page_id }) => opens('/pagesCommon/index-2', { custom_page_id }),
  'campus-index': () => ({ path: '/pages/tabbar/campus-index' }),
  'drive-index': () => ({ path: '/pages/tabbar/drive-index' }),
  'social-index': () => ({ path: '/pages/tabbar/social-index' }),
  'rider-index': () => ({ path: '/pages/tabbar/rider-index' }),
  'club-index': () => ({ path: '/pagesClub/club-index' }),

  // The home screen goes on to the shop, so that the way back leads home.
  shop: ({ id, name, image_url }) => ({
    ...opens(home, { shop_id: id, jumpType: 'shop' }),
    title: name,
    image: image_url,
  }),
  shopLicense: ({ title, shop_id, type }) => ({
    ...opens('/pages/shop/license', { shop_id, type }),
    title,
  }),
  goods: record => ({
    ...opens('/pages/shop/goods', { good_id: record.id }),
    ...pictured(record),
  }),
  goodsProxy: record => ({
    ...opens('/pages/shop/goods-proxy', { good_id: record.id, type_id: record.type_id }),
    ...pictured(record),
  }),
  'groupon-goods': ({ id, good_id, good }) => ({
    ...opens('/pages/shop/goods', { good_id, groupon_open_id: id }),
    title: `我正在拼单${good?.title ?? ''}，多人拼，超便宜`,
    image: good?.image,
  }),
  typeList: record => ({
    ...opens('/pages/shop/type_list', { tag_id: record.tag_id }),
    ...pictured(record),
  }),
  'dump-goods': record => ({ path: '/pagesCommon/dump-goods', ...titled(record) }),
  'today-hot-list': ({ min_price, ...record }) => ({
    ...opens('/pagesCommon/today-hot-list', min_price ? { min_price } : {}),
    min_price,
    ...titled(record),
  }),

  'social-service-detail': ({ long_id, title }) => ({
    ...opens('/pagesSocialInfo/service-order-detail/service-order-detail', { long_id }),
    title,
  }),
  'campus-service-detail': ({ long_id, title }) => ({
    ...opens('/pagesCampusInfo/service-order-detail', { long_id }),
    title,
  }),
  'rider-detail': ({ id, title }) => ({ ...opens('/pagesRider/rider-detail', { id }), title }),
  wxgroup: record => ({ path: '/pagesChat/group-chat/group-chat', ...pictured(record) }),

  // The messenger knows this path and that of 'common-rule' without the leading "/".
  'red-packet': record => ({
    ...withoutSlash(
      opens('/pagesRedPacket/red-packet-index/red-packet-index', { group_key: record.group_key }),
    ),
    ...titled(record),
  }),
  'common-rule': record => ({
    ...withoutSlash(opens('/pagesCommon/common-rule', { type: record.type, id: record.id })),
    ...titled(record),
  }),
  'cooperation-image': ({ title }) => ({
    ...opens(campaignPages['cooperation-image'].page, { type: 'cooperationImage' }),
    title,
  }),
  'cooperation-submit': ({ title }) => ({
    ...opens(campaignPages['cooperation-submit'].page, { type: 'cooperationSubmit' }),
    title,
  }),

  'seckill-list': record => ({ path: campaignPages['seckill-list'].page, ...titled(record) }),
  'group-list': ({ title }) => ({ path: '/pagesGroup/group-list/group-list', title }),
  gather: record => ({ path: campaignPages.gather.page, ...titled(record) }),
  collectZan: record => ({ path: campaignPages.collectZan.page, ...titled(record) }),
  lucky: record => ({ path: campaignPages.lucky.page, ...titled(record) }),
  'local-group': record => ({ path: campaignPages['local-group'].page, ...titled(record) }),
  swell: record => ({ path: '/pagesCoupon/swell-coupon', ...titled(record) }),
  bargainGoodsList: bargains,
  'bargain-goods-list': bargains,
  // An empty `image` counts as missing too, so the card then shows the fixed picture.
  bargainTask: ({ title, image, bargain_open_id }) => ({
    ...opens(campaignPages.bargainTask.page, { bargain_open_id }),
    title,
    image: image || '/fixed/buyer/bargain-share.png',
  }),

  'exchange-index': ({ title }) => ({
    path: '/pagesExchange/exchange-index/exchange-index',
    title,
  }),
  'exchange-shopping': ({ title }) => ({
    path: '/pagesExchange/exchange-shopping/exchange-shopping',
    title,
  }),
  vipLevel: record => ({ path: campaignPages.vipLevel.page, ...titled(record) }),
  // Takes nothing from the record: a title passed in by the screen has no effect.
  memberCard: () => ({ path: '/pagesMember/open-member/open-member', title: '超级省钱卡' }),
} satisfies Record<string, (record: ShareRecord) => Draft>

/**
 * `satisfies` checks the entries but keeps their exact keys, so this is a union of the names above
 * and grows with each new entry. Annotating `kinds` as a `Record<string, …>` would widen it to
 * `string`.
 */
export type ShareKind = keyof typeof kinds
