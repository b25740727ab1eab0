/*
 * Lists the seeds of shops where a runner buys on the customer's behalf. The `shop` helper gives
 * them all the same errand type, one menu shelf and figures worked out from the id, so an entry
 * names little more than its place and goods. The catalogue turns the seeds into full records,
 * where the errand type becomes `is_part` 2 and `proxy_shopping_cate_id` 12. Streets are named by
 * text and looked up there, so a name has to match one of the known streets exactly.
 */
import { good, type GoodSeed, type ShopSeed, type Spot } from './seed'
import type { TagName } from './tags'

/** The type of errand by which a runner buys at these shops. */
const ERRAND = 12

/**
 * Score and sales follow from the id, so they vary between shops but stay the same on every start:
 * 1801 gets 4.5 + 1 / 10 = 4.6 and 60 + 2 * 35 = 130. Whatever `more` gives replaces these
 * defaults, as `minutes: 35` does for 1802. Its inner `more` is merged separately at the end.
 * Spread alone, an entry with a weight would replace the whole inner object and lose `unlisted`.
 */
const shop = (
  id: number,
  [slug, name, tag]: [slug: string, name: string, tag: TagName],
  at: Spot,
  goods: GoodSeed[],
  more: Partial<ShopSeed> = {},
): ShopSeed => ({
  id,
  slug,
  name,
  tags: [tag],
  at,
  score: 4.5 + (id % 5) / 10,
  sales: 60 + (id % 7) * 35,
  minutes: 40,
  start: 0,
  fee: -1,
  proxyType: ERRAND,
  menu: { 人气: goods },
  ...more,
  more: { unlisted: true, ...more.more },
})

/** Shops that don't deliver. They are found only through the errand that buys there. */
export const boughtForYou: ShopSeed[] = [
  shop(
    1801,
    ['osmanthus-cake', '文庙桂花糕', '甜品蛋糕'],
    ['文庙街', 80, -1],
    [
      good('现蒸桂花糕', 'osmanthus-cake', 12, { unit: '盒', sales: 520 }),
      good('绿豆冰糕', 'mung-bean-cake', 15, { unit: '盒' }),
      good('桂花酒酿', 'rice-wine', 9, { unit: '碗' }),
    ],
    { more: { weight: 1 } },
  ),
  shop(
    1802,
    ['roast-duck', '米市烧腊档', '美食快餐'],
    ['米市路', 380, -1],
    [
      good('脆皮烧鸭', 'roast-duck', 48, { unit: '半只', sales: 430 }),
      good('蜜汁叉烧', 'honey-pork', 36, { unit: '份' }),
      good('白切鸡', 'chicken', 42, { unit: '半只', soldOut: true }),
    ],
    { minutes: 35, more: { weight: 2, min_send_limit: 30 } },
  ),
  shop(
    1803,
    ['milk-tea', '鼓楼手打茶', '奶茶咖啡'],
    ['鼓楼街', 180, 1],
    [
      good('手打柠檬茶', 'lemon-tea', 13, { unit: '杯', choices: 'fruitTea' }),
      good('鼓楼奶茶', 'milk-tea', 11, { unit: '杯', choices: 'milkTea' }),
    ],
    { more: { weight: 3 } },
  ),
  shop(
    1804,
    ['skewers', '灯市铁签烤串', '烧烤夜宵'],
    ['灯市街', -380, -1],
    [
      good('羊肉串', 'lamb-skewers', 3, { unit: '串', starts: 5, sales: 900 }),
      good('烤面筋', 'gluten-skewers', 2, { unit: '串' }),
    ],
    { hours: ['17:00', '23:30'] },
  ),
  shop(
    1805,
    ['crayfish', '柳湾龙虾行', '水果生鲜'],
    ['柳湾路', -900, -1],
    [
      good('鲜活小龙虾', 'crayfish', 39, { holds: '500g' }),
      good('湖虾', 'shrimp', 45, { holds: '500g' }),
    ],
  ),
  shop(
    1806,
    ['bouquet', '采菱鲜切花', '鲜花绿植'],
    ['采菱路', 120, -1],
    [
      good('当日鲜花束', 'bouquet', 39, { unit: '束', dump: 29, dumpLimit: 1 }),
      good('向日葵', 'sunflower', 8, { unit: '枝' }),
    ],
    { more: { weight: 4, weight_name: '花市直采' } },
  ),
  shop(
    1807,
    ['books', '书院旧书铺', '超市便利'],
    ['书院大道', 620, 1],
    [
      good('盲盒旧书', 'books', 10, { unit: '本' }),
      good('手绘云澜地图', 'map', 18, { unit: '张' }),
    ],
  ),
  shop(
    1808,
    ['soy-milk', '长桥豆浆摊', '早餐'],
    ['长桥路', -260, -1],
    [
      good('石磨豆浆', 'soy-milk', 4, { unit: '杯' }),
      good('现炸油条', 'fried-dough', 3, { unit: '根' }),
    ],
    { hours: ['05:30', '11:00'] },
  ),
  shop(
    1809,
    ['hardware', '槐荫五金', '超市便利'],
    ['槐荫街', 320, 1],
    [good('灯泡', 'light-bulb', 9, { unit: '个' }), good('锤子', 'hammer', 25, { unit: '把' })],
  ),
  shop(
    1810,
    ['pharmacy', '桂子街老药铺', '药店'],
    ['桂子街', -160, 1],
    [
      good('陈皮', 'orange-peel', 22, { holds: '100g' }),
      good('菊花枸杞茶', 'chrysanthemum-tea', 16, { unit: '包' }),
    ],
  ),
  shop(
    1811,
    ['noodles', '学府凉皮', '粉面粥点'],
    ['学府大道', 1980, 1],
    [
      good('秘制凉皮', 'cold-noodles', 9, { sales: 610 }),
      good('肉夹馍', 'pork-bun', 8, { unit: '个' }),
    ],
  ),
  shop(
    1812,
    ['toys', '采菱玩具批发', '超市便利'],
    ['采菱路', -620, 1],
    [good('毛绒熊', 'teddy-bear', 35, { unit: '只' }), good('风筝', 'kite', 20, { unit: '只' })],
    { halted: 2 },
  ),
]
