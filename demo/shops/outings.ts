/*
 * Seeds the shops whose goods are used on the spot, such as a hot pot dinner or a film ticket. The
 * local helper shop fills in what they have in common and works out score and sales from the id,
 * so an entry holds only what is its own. Each good has an ordinary price, a lower one in its
 * localDeal, and its own sales. The array is built once, when the module loads, and its entries
 * read weekdays at that moment, so weekdays must be defined above it.
 */
import { good, type GoodSeed, type ShopSeed, type Spot } from './seed'

/**
 * The id also sets the figures of the shop. Shop 2101 gets a score of 4.4 + 1 / 10 = 4.5 and sales
 * of 19 * 83 + 1 * 6 = 1583. The score stays between 4.4 and 4.9 for any id, but sales fall as ids
 * rise and turn negative from 2121 on, so a further shop needs an id of 2120 or less. Renumbering
 * a shop changes both figures.
 */
const shop = (
  id: number,
  [slug, name]: [slug: string, name: string],
  at: Spot,
  labels: string[],
  goods: GoodSeed[],
): ShopSeed => ({
  id,
  slug,
  name,
  tags: [],
  at,
  zones: [101, 102, 103, 104],
  score: 4.4 + (id % 6) / 10,
  sales: (2120 - id) * 83 + (id % 7) * 6,
  minutes: 40,
  start: 0,
  fee: -1,
  labels,
  menu: { 到店团购: goods },
  more: { unlisted: true, site_send: 0 },
})

/**
 * Four deals take this same array as their limit_date, among them the ones whose titles speak of
 * working days. The other deals leave the field out.
 */
const weekdays = [1, 2, 3, 4, 5]

/** Shops that customers go to. They are found only through their local deals. */
export const outings: ShopSeed[] = [
  shop(
    2101,
    ['hot-pot', '铜炉时光老火锅'],
    ['米市路', -240, 1],
    ['营业到凌晨', '免费停车', '有包间'],
    [
      good('【周末通用】招牌牛油锅底四人餐，送现炸酥肉一份', 'spicy-hot-pot', 368, {
        localDeal: { price: 198, limit_buys: 2, tags: ['免预约', '周末可用'] },
        sales: 640,
      }),
      good('工作日双人小火锅', 'beef-hot-pot', 158, {
        localDeal: { price: 79.9, stocks: 36, limit_date: weekdays },
        sales: 410,
      }),
    ],
  ),
  shop(
    2102,
    ['beef-bbq', '炭火日和自助烤肉'],
    ['文庙街', 260, 1],
    ['现切现烤'],
    [
      good('单人自助午餐', 'beef-skewers', 98, {
        localDeal: { price: 58, limit_date: weekdays, tags: ['免预约'] },
        sales: 520,
      }),
      good('双人自助晚餐', 'bbq-pork', 216, {
        localDeal: { price: 138, stocks: 0, limit_buys: 1 },
        sales: 300,
      }),
    ],
  ),
  shop(
    2103,
    ['fish-plate', '望江楼本帮菜'],
    ['澜江大道', -160, 1],
    ['江景位', '可办宴席'],
    [
      good('六人团圆家宴', 'fish-plate', 688, {
        localDeal: { price: 428, effect_days: 90, tags: ['需提前一天预约'] },
        sales: 85,
      }),
    ],
  ),
  shop(
    2104,
    ['cake', '半糖花园下午茶'],
    ['采菱路', 310, -1],
    ['适合拍照'],
    [
      good('三层下午茶双人套餐', 'cake', 128, {
        localDeal: { price: 69.9, limit_buys: 3 },
        sales: 260,
      }),
    ],
  ),
  shop(
    2105,
    ['microphone', '麦浪量贩歌厅'],
    ['长桥路', 150, -1],
    ['免费果盘', '自助酒水'],
    [
      good('欢唱三小时中包', 'microphone', 268, {
        localDeal: { price: 88, limit_date: weekdays, stocks: 12 },
        sales: 330,
      }),
    ],
  ),
  shop(
    2106,
    ['popcorn', '云澜国际影城'],
    ['石桥街', -220, 1],
    [],
    [
      good('双人电影票，含中份爆米花', 'popcorn', 118, {
        localDeal: { price: 65.8, limit_buys: 4, tags: ['随时退'] },
        sales: 1260,
      }),
    ],
  ),
  shop(
    2107,
    ['barber', '剪刻造型'],
    ['鼓楼街', -90, 1],
    ['总监亲剪'],
    [
      good('洗剪吹一次', 'haircut', 88, {
        localDeal: { price: 29.9, limit_buys: 1, tags: ['新客专享'] },
        sales: 470,
      }),
    ],
  ),
  shop(
    2108,
    ['nail-polish', '指尖小美甲'],
    ['采菱路', -120, 1],
    ['不办卡', '不推销'],
    [good('纯色美甲，免费卸甲', 'nail-polish', 138, { localDeal: { price: 59 }, sales: 190 })],
  ),
  shop(
    2109,
    ['hot-springs', '老沈足道'],
    ['槐荫街', -310, -1],
    ['24小时'],
    [
      good('六十分钟草本足疗', 'hot-springs', 168, {
        localDeal: { price: 79, tags: ['含茶点'] },
        sales: 280,
      }),
    ],
  ),
  shop(
    2110,
    ['badminton', '动起来羽毛球馆'],
    ['长桥路', -180, 1],
    ['实木地板', '可借球拍'],
    [
      good('工作日白天场地两小时', 'badminton', 100, {
        localDeal: { price: 49, limit_date: weekdays },
        sales: 150,
      }),
    ],
  ),
  shop(
    2111,
    ['carousel-horse', '彩虹城堡亲子乐园'],
    ['石桥街', 90, -1],
    ['一大一小', '母婴室'],
    [
      good('一大一小全天畅玩票', 'carousel-horse', 158, {
        localDeal: { price: 68, stocks: 8, tags: ['免预约', '节假日通用'] },
        sales: 740,
      }),
    ],
  ),
  shop(
    2112,
    ['bed', '河畔慢慢民宿'],
    ['澜江大道', 420, 1],
    ['江景露台'],
    [good('江景大床房一晚，含双早', 'bed', 468, { localDeal: { price: 259 }, sales: 60 })],
  ),
  shop(
    2113,
    ['camera', '旧时光照相馆'],
    ['文庙街', -200, 1],
    ['当天取片'],
    [good('证件照快拍精修', 'camera', 69, { localDeal: { price: 25.8 }, sales: 360 })],
  ),
  shop(
    2114,
    ['dog', '汪汪洗护中心'],
    ['米市路', 170, 1],
    ['全程可看'],
    [good('小型犬洗护一次', 'dog', 88, { localDeal: { price: 45 }, sales: 120 })],
  ),
]
