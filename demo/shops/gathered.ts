/*
 * Seeds three warehouses whose goods each carry a gather discount below their ordinary price. The
 * local helper shop wraps each list of goods in a full ShopSeed, so the entries hold only what
 * differs between warehouses. The fruit warehouse also covers the awkward states: a discount with
 * no stock left, one that has ended, and one on a good that is off the shelf. Keep those three
 * when changing the data, or these states are no longer represented here.
 */
import { good, type GoodSeed, type ShopSeed, type Spot } from './seed'
import type { TagName } from './tags'

/**
 * All goods go under a single menu heading, and the warehouse takes exactly one tag. Score, sales,
 * minutes and fee are the same for every warehouse, so sorting by them can't tell one from
 * another.
 */
const shop = (
  id: number,
  [slug, name, tag]: [slug: string, name: string, tag: TagName],
  at: Spot,
  goods: GoodSeed[],
): ShopSeed => ({
  id,
  slug,
  name,
  tags: [tag],
  at,
  zones: [101, 102, 103, 104],
  score: 4.7,
  sales: 420,
  minutes: 45,
  start: 0,
  fee: 2,
  menu: { 聚优惠: goods },
  more: { unlisted: true },
})

/** Warehouses that sell by gather discounts alone. They are found only through these. */
export const gathered: ShopSeed[] = [
  shop(
    2201,
    ['fresh-fruit', '澜江果园直送仓', '水果生鲜'],
    ['澜江大道', -330, -1],
    [
      good('山东红富士苹果', 'apple', 29.9, {
        unit: '箱',
        gather: { price: 19.9, total_count: 860, limit_buys: 2, tags: ['产地直发', '坏果包赔'] },
      }),
      good('海南金煌芒果', 'mango', 36, { gather: { price: 22.8, total_count: 540 } }),
      good('当日现摘草莓', 'strawberry', 45, {
        unit: '盒',
        gather: { price: 25.8, total_count: 300, stocks: 0 },
      }),
      good('阳山水蜜桃礼盒', 'peach', 88, {
        unit: '盒',
        gather: { price: 58, total_count: 120, ended: true },
      }),
      good('宁夏硒砂瓜', 'watermelon', 39, {
        unit: '个',
        offShelf: true,
        gather: { price: 26, total_count: 90 },
      }),
    ],
  ),
  shop(
    2202,
    ['snacks', '街坊零食仓', '超市便利'],
    ['槐荫街', 280, 1],
    [
      good('每日坚果混合装三十小包，独立包装办公室零食', 'cookies', 79.9, {
        unit: '盒',
        gather: { price: 39.9, total_count: 1240, limit_buys: 3, tags: ['临期包退'] },
      }),
      good('手工黄油曲奇', 'cookie', 25, { gather: { price: 15.9, total_count: 480 } }),
      good('抽纸整箱', 'tissue', 49.9, {
        unit: '箱',
        gather: { price: 32.9, total_count: 2100, limit_buys: 2 },
      }),
      good('纯牛奶整箱', 'milk', 59, { unit: '箱', gather: { price: 42, total_count: 930 } }),
    ],
  ),
  shop(
    2203,
    ['sunflower-bouquet', '早市鲜花批发', '鲜花绿植'],
    ['石桥街', -410, 1],
    [
      good('向日葵五枝', 'sunflower', 30, {
        unit: '束',
        gather: { price: 15, total_count: 210, tags: ['清晨现剪'] },
      }),
      good('混色玫瑰二十枝', 'roses', 68, { unit: '束', gather: { price: 36, total_count: 350 } }),
      good('桌面绿萝', 'potted-plant', 18, {
        unit: '盆',
        gather: { price: 9.9, total_count: 160 },
      }),
    ],
  ),
]
