/*
 * Builds the pages that customers see as a home or a second page: a `config` with colours and
 * backgrounds, and a list of blocks in the order of display. A page's builder takes goods and
 * shops from `pick`, shapes them with `tile` and the link helpers, and wraps them with `block`;
 * `withWeather` instead extends what `home` returns. `layouts` numbers the finished pages, and a
 * second page names its layout by that number in `style_id`, so ids in both lists have to agree.
 */
import { isAlwaysOn } from '../deals/flash-sale'
import type { DealKind } from '../deals/left'
import { rooms } from '../live/records'
import { records, type Operator } from '../protocol/operator'
import { shops, type Good } from '../shops/catalogue'
import { tags, type TagName } from '../shops/tags'
import { announcements } from './announcements'
import { bestSellers, featured, specialPrice, specials } from './featured'

/** A layout block with the default padding and radius. */
const block = (component: string, value: object) => ({
  component,
  value: {
    show: 1,
    opacity: 1,
    paddingTopValue: 10,
    paddingRightValue: 20,
    paddingBottomValue: 10,
    paddingLeftValue: 20,
    radiusValue: 16,
    ...value,
  },
})

/**
 * A slug stands for two pictures: `tea-time` needs both `/banners/tea-time.png` and
 * `/banners/tea-time-background.png`.
 */
const slide = (slug: string, route: string) => ({
  image_url: `/banners/${slug}.png`,
  image_bg: `/banners/${slug}-background.png`,
  jump_address: `page:${route}`,
})

/**
 * Like `slide` but without `image_bg`, so the slug needs one picture only.
 */
const picture = (slug: string, route: string) => ({
  image_url: `/banners/${slug}.png`,
  jump_address: `page:${route}`,
})

/**
 * Icon and link come from the tag itself, so a tag that changes its id or icon needs no change
 * here. The name has to be among `tags`, as the result of `find` is destructured unchecked;
 * `TagName` guards that at compile time. `label_name` is the short extra text, empty unless given.
 */
function category(name: TagName, label_name = '') {
  const { id, icon } = tags.find(tag => tag.name === name)!
  const jump_address = `page:/pages/shop/type_list?tag_id=${id}`
  return { image_url: icon, classify_title: name, label_name, jump_address }
}

/**
 * For entries that lead to a page instead of a tag. They stand in the same list as those of
 * `category` and so have the same four fields, but name their icon and route themselves.
 */
const shortcut = (classify_title: string, slug: string, route: string) => ({
  image_url: `/tags/${slug}.png`,
  classify_title,
  label_name: '',
  jump_address: `page:${route}`,
})

/** Layout blocks expect a product's picture in `image_url`, not `image`. */
const tile = ({ image, ...good }: Good) => ({
  ...good,
  image_url: image,
  dump_money: specialPrice(good),
})

/**
 * Reads the operator's shops once and derives from them what the builders choose from, so that the
 * blocks of a page agree on stock, order and prices.
 */
function pick(operator: Operator) {
  const all = shops(operator)
  // Includes the goods of unlisted shops, because `dealt` and `flashSales` are where a deal of
  // such a shop can turn up.
  const goods = featured(all)
  const listed = all.filter(({ unlisted }) => !unlisted)
  // Unlisted shops are left out here, so their goods don't reach the blocks that are filled by
  // sales. The sort is stable: goods that sell equally well stay in the order of the catalogue.
  const bestFirst = featured(listed).toSorted((a, b) => b.monthly_sales - a.monthly_sales)
  // Looks through `all` rather than `listed`, so a layout can also name an unlisted shop.
  const shop = (id: number, customeTag = '') => {
    // An id that isn't in the catalogue throws here. As `layouts` builds its pages in one go, a
    // single wrong id would take all of them down, not just its own block.
    const { name, image_url } = all.find(shop => shop.id === id)!
    return { id, name, image_url, customeTag, url: '' }
  }
  return {
    /** The shops that customers find in lists; the others only have a deal of theirs. */
    listed,
    /** Goods in a deal of this kind, as far as there are any left. */
    dealt: (kind: DealKind) =>
      goods
        .filter(({ [kind]: deal }) => deal && (deal.stock_mode === 1 || deal.stocks))
        .slice(0, 12),
    flashSales: goods.filter(({ seckill }) => seckill && isAlwaysOn(seckill)),
    // Counts from the top, so a later stretch is cut out of a longer list: `best(18).slice(9)`
    // gives the tenth to the eighteenth. With fewer goods than asked for, the list is shorter or
    // empty.
    best: (count: number) => bestFirst.slice(0, count),
    shop,
    /** A place for a shop that pays for it; 0 for a free one. */
    slot: (id: number) => ({ shop_id: id, shop: id ? shop(id) : undefined }),
  }
}

/**
 * Goods come from two sources: the specials, the ranking and the best sellers draw on listed
 * shops, while the group and flash sale blocks may also show goods of unlisted ones.
 */
function home(operator: Operator) {
  const { listed, dealt, flashSales, best, shop } = pick(operator)
  // Two values are tied to code elsewhere. `custom_page_id` in a link is an id in `secondPages`: 2
  // leads to `style_id` 4, which is `lateNight`. And `min_price` repeats the 5 given to
  // `bestSellers`, since `/home/getTodayBestProducts` reads its lowest price from a field of that
  // name; if they differed, the block and the endpoint would rank different goods.
  return {
    config: [
      {
        theme_color: ['#F37A1F', '#FF8725'],
        individuation_image_url: '',
        background_image_url: '/banners/home-background.png',
      },
    ],
    components: [
      block('search', {
        opacity: 0,
        paddingLeftValue: 0,
        paddingRightValue: 0,
        placeholder: '搜搜今天想吃什么',
        list: ['牛肉面', '奶茶', '小龙虾', '草莓', '口罩'].map(value => ({ value })),
        hotBgColor: '#FFFFFF38',
        hotTextColor: '#FFFFFF',
      }),
      block('slide', {
        opacity: 0,
        type: 1,
        interval: 4,
        list: [
          slide('specials', '/pagesCommon/dump-goods'),
          slide('tea-time', '/pages/shop/shop?shop_id=1101'),
          slide('fresh-fruit', '/pages/shop/shop?shop_id=1201'),
          slide('late-night-barbecue', '/pagesCommon/index-2?custom_page_id=2'),
        ],
      }),
      block('classify', {
        type: 1,
        row: 2,
        column: 5,
        imageSize: 90,
        list: [
          category('美食快餐'),
          category('奶茶咖啡', '满25减4'),
          category('粉面粥点'),
          category('早餐'),
          category('烧烤夜宵', '营业到3点'),
          category('水果生鲜'),
          category('超市便利'),
          category('药店', '24小时'),
          category('甜品蛋糕'),
          shortcut('全部分类', 'all-categories', '/pagesCommon/all-classify'),
          category('鲜花绿植'),
          shortcut('领券中心', 'coupon', '/pagesCoupon/sky-coupon'),
          shortcut('福利社', 'gift', '/pagesCommon/index-2?custom_page_id=1'),
          shortcut('签到', 'calendar', '/pagesSign/sign/sign'),
          shortcut('拼好饭', 'lunch-box', '/pagesGroup/group-list/group-list'),
        ],
      }),
      block('notice', { noticeType: 0, list: announcements(operator)[0] }),
      block('shop', {
        type: 4,
        column: 4,
        row: 1,
        imageSize: 86,
        round: 1,
        title: '老城人气店',
        subtitle: '街坊都在点',
        list: [
          shop(1101, '奶茶第1'),
          shop(1001, '老字号'),
          shop(1007),
          shop(1201, '包赔'),
          shop(1006),
          shop(1102),
          shop(1010),
          shop(1103),
        ],
      }),
      block('goods', {
        type: 2,
        row: 1,
        title: '大家都在点',
        list: best(18).slice(9).map(tile),
      }),
      block('skyCoupon', { title: '天天神券', subtitle: '先领券再下单', limit: 2 }),
      block('seckill', { type: 3, row: 1, title: '手慢无', list: flashSales }),
      block('dayDiscount', { row: 1, list: specials(listed).slice(0, 8) }),
      block('group', { type: 2, title: '拼好饭，两人就开团', list: dealt('groupon') }),
      block('advertising', {
        type: 5,
        list: [
          picture('new-shops-tall', '/pages/shop/shop?shop_id=1008'),
          picture('errand-runner-small', '/pages/tabbar/rider-index'),
          picture('savings-card-small', '/pagesMember/open-member/open-member'),
        ],
      }),
      block('todayBestProductsRank', {
        title: '今日热榜',
        subtitle: '全城都在买',
        column: 3,
        row: 1,
        min_price: '5',
        list: bestSellers(listed, 5).slice(0, 9),
      }),
      block('miniLive', { list: rooms(operator).slice(0, 6) }),
      block('boughtShop', { title: '常买的店' }),
      block('wxgroup', {}),
    ],
  }
}

/** The home for visitors whose place is known. */
function withWeather(operator: Operator) {
  const { config, components } = home(operator)
  const weather = block('weather', { bgColor: '#E8F3FF', fontColor: '#2B4F7A' })
  // Index 5 is right after the shop block, the fifth in `home`, and before the goods block. The
  // position is counted, not searched for, so adding or removing a block among the first five of
  // `home` moves the weather as well.
  return { config, components: components.toSpliced(5, 0, weather) }
}

/** A second page, which shows the kinds of blocks that the home has no room for. */
function benefits(operator: Operator) {
  const { dealt, best, slot } = pick(operator)
  // Continues where other blocks stop: the two goods blocks show the best sellers 1 to 6 and 7 to
  // 12, and the live rooms start at the seventh because `home` shows the first six. With six rooms
  // or fewer, that list is empty. `slot(0)` adds a place without a shop.
  return {
    config: [
      {
        theme_color: ['#E8452C', '#FF8725'],
        individuation_image_url: '/banners/benefits-top.png',
        background_image_url: '',
      },
    ],
    components: [
      block('miniAppActivityNotice', {}),
      block('savingsCard', { title: '省钱卡', subtitle: '一杯奶茶钱，省一个月', limit: 3 }),
      block('bargain', { type: 1, row: 1, title: '喊人砍一刀', list: dealt('bargain') }),
      block('gather', {
        type: 1,
        title: '聚优惠',
        subtitle: '一件也是优惠价',
        list: dealt('gather_discount'),
      }),
      block('localGroup', { title: '到店团购', list: dealt('local_group') }),
      block('goods', { type: 4, title: '镇店之宝', list: best(6).map(tile) }),
      block('goods', { type: 6, title: '慢慢挑', list: best(12).slice(6).map(tile) }),
      block('ad', { column: 3, tag: '推荐', list: [slot(1102), slot(1205), slot(0)] }),
      block('miniLive', { list: rooms(operator).slice(6) }),
    ],
  }
}

/** A second page that goes on to the shops of a few tags. */
function lateNight(operator: Operator) {
  const { dealt, flashSales, best, shop } = pick(operator)
  // The shops are picked by hand, but the goods aren't tied to them: `best(6)` takes the top six
  // of all listed shops, the same as in `benefits`.
  return {
    config: [
      {
        theme_color: ['#5B4BB0', '#8A7BD8'],
        background_image_url: '/banners/late-night-barbecue-background.png',
      },
    ],
    components: [
      block('search', { opacity: 0, placeholder: '夜里想吃点什么' }),
      block('slide', {
        opacity: 0,
        list: [
          slide('late-night-barbecue', '/pages/shop/shop?shop_id=1006'),
          slide('tea-time', '/pages/shop/shop?shop_id=1101'),
        ],
      }),
      block('classify', {
        type: 1,
        row: 1,
        column: 4,
        list: [
          category('烧烤夜宵', '营业到3点'),
          category('粉面粥点'),
          category('奶茶咖啡'),
          category('超市便利'),
        ],
      }),
      block('shop', {
        type: 4,
        column: 4,
        row: 1,
        round: 1,
        title: '还亮着灯的店',
        list: [shop(1006, '炭火现烤'), shop(1001), shop(1007), shop(1101)],
      }),
      block('seckill', { type: 2, title: '夜猫子专享', list: flashSales }),
      block('group', { type: 3, row: 2, title: '拼个夜宵', list: dealt('groupon') }),
      block('goods', { type: 4, title: '今晚就吃它', list: best(6).map(tile) }),
    ],
  }
}

/** An alternative home with large pictures and every style of goods block. */
function marketHall(operator: Operator) {
  const { dealt, flashSales, best, shop, slot } = pick(operator)
  // `from` is included and `to` isn't, both counted from 0: `goods(3, …, 5, 13)` shows the sixth
  // to the thirteenth best seller, eight in all.
  const goods = (type: number, title: string, from: number, to: number) =>
    block('goods', { type, row: 1, title, list: best(to).slice(from).map(tile) })
  // The ranges of the `goods` calls join up (0, 5, 13, 18, 24, 28), so no best seller appears in
  // two of these blocks. When one range changes, its neighbours have to follow, or goods are
  // repeated or skipped. The slide block takes entries from `picture`, which carry no background
  // of their own.
  return {
    config: [{ theme_color: ['#E8452C', '#FF8725'] }],
    components: [
      block('search', { paddingLeftValue: 0, paddingRightValue: 0, list: [] }),
      block('slide', {
        type: 4,
        paddingLeftValue: 0,
        paddingRightValue: 0,
        list: [
          picture('fresh-fruit-card', '/pages/shop/shop?shop_id=1201'),
          picture('tea-time-card', '/pages/shop/shop?shop_id=1101'),
          picture('late-night-barbecue-card', '/pages/shop/shop?shop_id=1006'),
        ],
      }),
      block('notice', { noticeType: 1, list: announcements(operator)[0] }),
      block('shop', { type: 2, title: '本周主推', list: [shop(1001), shop(1101), shop(1201)] }),
      block('advertising', {
        type: 2,
        list: [
          picture('breakfast-small', '/pages/shop/shop?shop_id=1003'),
          picture('club-small', '/pagesClub/club-index'),
          picture('coupon-small', '/pagesCoupon/sky-coupon'),
          picture('invite-small', '/pagesPullNew/index/index'),
        ],
      }),
      goods(5, '今日招牌', 0, 5),
      block('seckill', { type: 1, list: flashSales }),
      goods(3, '顺手带一份', 5, 13),
      block('group', { type: 1, title: '街坊一起拼', list: dealt('groupon') }),
      block('miniAppActivityNotice', {}),
      goods(4, '镇店之宝', 13, 18),
      block('ad', {
        tag: '推荐',
        list: [slot(1102), slot(1205), slot(1103), slot(1005), slot(1206), slot(0)],
      }),
      block('bargain', { type: 2, row: 2, list: dealt('bargain') }),
      goods(6, '慢慢挑', 18, 24),
      block('gather', { type: 2, row: 1, list: dealt('gather_discount') }),
      goods(1, '街坊回购', 24, 28),
      block('boughtShop', { title: '常买的店' }),
    ],
  }
}

/** The first layout is the default home of the zones that use a custom layout. */
export const layouts = records('layouts', operator => [
  { id: 1, order: home(operator) },
  { id: 2, order: benefits(operator) },
  { id: 3, order: marketHall(operator) },
  { id: 4, order: lateNight(operator) },
  { id: 5, order: withWeather(operator) },
])

/** Custom pages that the operator has designed in addition to the home. */
export const secondPages = records('secondPages', () => [
  { id: 1, title: '福利社', style_id: 2, is_open_near_shop: 0, shop_cate_ids: '' },
  { id: 2, title: '深夜食堂', style_id: 4, is_open_near_shop: 1, shop_cate_ids: '1' },
])
