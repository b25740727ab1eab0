import { good, type ShopSeed } from './seed'

/** A shop with goods of every kind, and every deal. */
export const showcase: ShopSeed = {
  id: 1701,
  slug: 'spicy-hot-pot',
  name: '百味尝鲜馆',
  tags: ['美食快餐', '粉面粥点'],
  at: ['鼓楼街', 180, 1],
  score: 4.8,
  sales: 520,
  minutes: 30,
  start: 15,
  fee: 2,
  labels: ['每天有新活动'],
  off: [[60, 6]],
  more: { open_shop_vip: 1, max_shop_vip_rate: 80 },
  tables: ['靠窗1号', '靠窗2号', '大堂3号'],
  menu: {
    拼好饭: [
      good('酸菜鱼双人餐', 'fish-soup', 58, {
        short: '整条黑鱼现片，配两碗米饭',
        hasCard: true,
        groupon: { price: 36.8, people_count: 2 },
        params: [
          ['主料', '黑鱼约600克'],
          ['辣度', '微辣'],
          ['分量', '2人份'],
          ['配菜', '豆芽、酸菜、粉皮'],
          ['米饭', '2碗'],
        ],
        sales: 180,
      }),
      good('自选团麻辣香锅', 'mala-dry-pot', 46, {
        short: '人越多越便宜，开团时选几人成团',
        groupon: {
          price: 26,
          people_count: 5,
          sizes: [
            { people_count: 2, price: 36, minute: 20 },
            { people_count: 3, price: 31, minute: 40 },
            { people_count: 5, price: 26, minute: 60 },
          ],
        },
        sales: 120,
      }),
      good('鲜肉小馄饨', 'pork-wonton', 16, {
        short: '买满3件，不用等人也能成团',
        choices: 'rice',
        groupon: { cate: '粉面小吃', price: 9.9, people_count: 3, byPieces: true },
        sales: 150,
      }),
      good('写字楼拼单便当', 'bento', 26, {
        short: '一团送到同一个地址，适合同一栋楼的同事',
        groupon: { price: 17.8, people_count: 4, toLeader: true },
        sales: 90,
      }),
      good('深夜卤味拼盘', 'duck-lotus', 32, {
        short: '3分钟内没人来拼，自动退款',
        groupon: { cate: '烧烤夜宵', price: 19.9, people_count: 2, minutes: 3 },
        sales: 20,
      }),
      good('老街糖水', 'custard', 12, {
        short: '2分钟内没拼满，也按拼团价成团',
        unit: '碗',
        groupon: {
          cate: '甜品水果',
          price: 6.6,
          people_count: 3,
          minutes: 2,
          completesAnyway: true,
        },
        sales: 30,
      }),
      good('手工汤圆', 'dumplings-soup', 15, {
        unit: '碗',
        soldOut: true,
        groupon: { cate: '甜品水果', price: 8.8, people_count: 3 },
        sales: 70,
      }),
    ],
    限时秒杀: [
      good('单人炸鸡桶', 'fried-chicken', 29.9, {
        seckill: { price: 12.9, limit_buys: 2, stocks: 6, runs: [0, 5, 10] },
        sales: 140,
      }),
      good('现炸薯条', 'fries', 12, {
        seckill: { price: 3.9, limit_buys: 1, runs: [5, 10, 10] },
        sales: 110,
      }),
      good('冰鲜柠檬茶', 'lemon-tea', 15, {
        unit: '杯',
        choices: 'fruitTea',
        seckill: { price: 7.7 },
        sales: 130,
      }),
    ],
    更多活动: [
      good('冷泡乌龙茶', 'oolong-tea', 14, {
        unit: '瓶',
        gather: { price: 8.8, total_count: 96, limit_buys: 2 },
        sales: 100,
      }),
      good('现烤披萨', 'pizza', 49, {
        choices: 'pizza',
        hasCard: true,
        bargain: { min_price: 19.9, minutes: 30, limit_buys: 1 },
        sales: 80,
      }),
      good('紫砂小茶壶', 'teapot', 39.9, {
        unit: '个',
        bargain: { min_price: 9.9, kind: '生活好物', minutes: 5 },
        sales: 40,
      }),
    ],
    家常味道: [
      good('阳春面', 'plain-noodles', 9, { unit: '碗', sales: 160 }),
      good('红烧牛肉面', 'beef-noodle-soup', 24, { choices: 'noodles', sales: 170 }),
      good('工作日单人套餐', 'chicken-rice', 28, {
        sales: 150,
        meal: {
          with: [['米饭', 'rice', 1]],
          choose: [
            {
              name: '主菜',
              count: 1,
              options: [
                ['照烧鸡腿', 'chicken', 0],
                ['红烧牛腩', 'brisket', 6],
              ],
            },
          ],
        },
      }),
      good('香辣鸡翅', 'chicken-wings', 18, { dump: 11.9, dumpLimit: 2, sales: 200 }),
      good('葱油饼', 'scallion-pancake', 5, {
        unit: '张',
        buyMore: [
          [2, 4.5],
          [4, 4],
        ],
        sales: 190,
      }),
      good('清蒸鲈鱼', 'steamed-fish', 58, { soldOut: true, sales: 30 }),
      good('腌笃鲜', 'bacon-soup', 48, { offShelf: true, short: '春笋上市再见', sales: 10 }),
      good('新客红豆粥', 'porridge', 1.9, { unit: '碗', newcomersOnly: true, sales: 60 }),
      good('会员私房酱鸭', 'duck', 45, {
        unit: '只',
        membersOnly: true,
        memberPrice: 36,
        sales: 25,
      }),
      good('周末早茶拼盘', 'dim-sum', 38, {
        sold: [
          {
            weekdays: [6, 7],
            hours: [
              ['07:00', '11:00'],
              ['14:00', '16:30'],
            ],
          },
        ],
        sales: 45,
      }),
      good('初一十五素斋', 'vegetable-tofu', 22, {
        sold: [{ dates: [1, 15], hours: [['10:00', '20:00']] }],
        sales: 35,
      }),
    ],
    到店团购: [
      good('双人烤鱼套餐', 'spicy-fish-pot', 168, {
        hasCard: true,
        short: '到店即用，过期自动退',
        localDeal: {
          price: 99,
          stocks: 20,
          limit_buys: 2,
          effect_days: 30,
          tags: ['免预约'],
          items: [
            ['招牌烤鱼', 1, '条', 98],
            ['时蔬拼盘', 1, '份', 28],
            ['酸梅汤', 2, '杯', 21],
          ],
        },
        sales: 60,
      }),
      good('工作日午市套餐', 'pork-rice-set', 36, {
        localDeal: { price: 19.9, limit_date: [1, 2, 3, 4, 5], effect_days: 7, only: 'eaten' },
        sales: 90,
      }),
      good('四人火锅套餐', 'hot-pot', 298, {
        localDeal: { price: 198, effect_days: 60, only: 'eaten' },
        sales: 30,
      }),
      good('外带烧鹅半只', 'duck-plate', 78, {
        localDeal: { price: 59, stocks: 3, only: 'fetched' },
        sales: 40,
      }),
      good('下午茶双人餐', 'cake', 68, { localDeal: { price: 39.9 }, sales: 50 }),
      good('儿童生日套餐', 'birthday-cake', 188, { localDeal: { price: 138 }, sales: 10 }),
      good('五十元代金券', 'voucher', 50, {
        unit: '张',
        localDeal: { price: 42, limit_buys: 5, effect_days: 90 },
        sales: 150,
      }),
    ],
  },
}
