import { good, type ShopSeed } from './seed'

/** Shops with special rules for what can go into a cart, and at which price. */
export const particular: ShopSeed[] = [
  {
    id: 1401,
    slug: 'duck',
    name: '周记卤味',
    tags: ['烧烤夜宵'],
    at: ['鼓楼街', -320, -1],
    score: 4.7,
    sales: 690,
    minutes: 30,
    start: 20,
    fee: 2,
    labels: ['老卤三十年'],
    off: [
      [30, 4],
      [55, 9],
      [88, 16],
    ],
    more: { dump_good_limit_buy_num: 4, packfee_type: 2, reduced_orders: ['1', '3'] },
    menu: {
      今日特价: [
        good('招牌卤鸭脖', 'spicy-duck', 16, {
          unit: '盒',
          dump: 9.9,
          dumpLimit: 2,
          dumpEachOrder: true,
          sales: 420,
        }),
        good('香辣鸭掌', 'chili-duck', 4, { unit: '只', dump: 2.9, dumpStarts: 2, sales: 610 }),
        good('麻辣藕片', 'lotus-root', 9, { unit: '盒', dump: 5.9, sales: 380 }),
        good('五香豆干', 'tofu', 8, { unit: '盒', dump: 4.9, dumpStock: 0, sales: 290 }),
        good('虎皮鸡爪', 'braised-chicken', 3.5, {
          unit: '只',
          dump: 2.5,
          dumpStarts: 3,
          dumpStock: 2,
          sales: 350,
        }),
        good('卤香菇', 'mushroom', 10, { unit: '盒', dump: 6.9, dumpOff: true, sales: 150 }),
      ],
      现捞: [
        good('卤鸡腿', 'fried-chicken', 8, { unit: '只', starts: 2, stock: 5, sales: 240 }),
        good('卤味拼盘', 'beef-tofu-lotus', 32, { choices: 'braised', stock: 3, sales: 170 }),
        good('盐水花生', 'peanut', 6, { unit: '盒', sales: 210 }),
      ],
    },
  },
  {
    id: 1402,
    slug: 'bakery',
    name: '麦田面包房',
    tags: ['甜品蛋糕', '早餐'],
    at: ['槐荫街', 340, -1],
    score: 4.9,
    sales: 820,
    minutes: 30,
    start: 0,
    fee: 2,
    labels: ['每天三炉', '3件起送'],
    off: [[40, 5]],
    more: { start_num: 3, open_shop_vip: 1, max_shop_vip_rate: 66, shop_hide_packfee: 1 },
    menu: {
      刚出炉: [
        good('海盐可颂', 'croissant', 12, { unit: '个', dump: 9.9, memberPrice: 7.9, sales: 520 }),
        good('葡式蛋挞', 'egg-tart', 6, { unit: '个', sales: 760 }),
        good('乡村法棍', 'bread', 15, { unit: '根', sales: 190 }),
        good('早安三明治', 'sandwich', 13, {
          short: '每天6:30至10:30供应',
          sold: [{ hours: [['06:30', '10:30']] }],
          sales: 330,
        }),
      ],
      专享: [
        good('新客尝鲜甜甜圈', 'doughnut', 1.9, { unit: '个', newcomersOnly: true, sales: 280 }),
        good('会员曲奇礼盒', 'cookies', 29, { unit: '盒', membersOnly: true, sales: 90 }),
      ],
    },
  },
  {
    id: 1403,
    slug: 'lamb-hot-pot',
    name: '北门铜锅涮肉（火锅到家）',
    tags: ['美食快餐'],
    at: ['文庙街', -440, -1],
    score: 4.8,
    sales: 450,
    minutes: 45,
    start: 60,
    fee: 4,
    labels: ['连锅送到家'],
    off: [
      [150, 12],
      [260, 30],
    ],
    more: { open_shop_vip: 1, max_shop_vip_rate: 75 },
    menu: {
      开锅必备: [
        good('自热锅具', 'clear-pot', 8, { unit: '套', needed: true, sales: 450 }),
        good('蘸料', 'peanut-soup', 5, { needed: true, choices: 'dips', sales: 450 }),
      ],
      套餐: [
        good('双人涮肉套餐', 'mutton-hot-pot', 118, {
          short: '两盘肉、两样菜，主食随意加',
          sales: 260,
          meal: {
            with: [
              ['手切鲜羊肉', 'lamb', 2],
              ['清汤锅底', 'clear-soup', 1],
              ['糖蒜', 'potato', 1, 'soldOut'],
            ],
            choose: [
              {
                name: '涮菜',
                count: 2,
                options: [
                  ['大白菜', 'cabbage', 0],
                  ['冻豆腐', 'tofu', 0],
                  ['手打鲜虾滑', 'shrimp-balls', 12],
                  ['菌菇拼盘', 'mushroom', 4, 'soldOut'],
                  ['春笋', 'greens', 6, 'offShelf'],
                ],
              },
              {
                name: '主食随意加',
                count: 0,
                options: [
                  ['手擀面', 'plain-noodles', 4],
                  ['芝麻烧饼', 'flatbread', 2.5],
                ],
              },
            ],
          },
        }),
      ],
      单点: [
        good('手切鲜羊肉', 'lamb', 48, { unit: '盘', dump: 39.9, memberPrice: 36, sales: 380 }),
        good('雪花肥牛', 'sliced-beef', 52, { unit: '盘', sales: 240 }),
        good('时蔬拼盘', 'vegetable', 18, { sales: 200 }),
      ],
    },
  },
  {
    id: 1404,
    slug: 'bento',
    name: '同事便当（一人一袋）',
    tags: ['美食快餐'],
    at: ['鼓楼街', 460, -1],
    score: 4.8,
    sales: 960,
    minutes: 30,
    start: 20,
    fee: 3,
    labels: ['分袋打包'],
    off: [
      [60, 5],
      [100, 12],
    ],
    more: {
      open_car_pocket: 1,
      open_car_pocket_addition_raise: 1,
      packfee: '1.5',
      notice: '帮同事带饭？点开购物车选一个新口袋，一人一袋，到手不用分。',
    },
    menu: {
      便当: [
        good('照烧鸡腿便当', 'chicken-bento', 22, { short: '配三样时蔬', sales: 640 }),
        good('咖喱牛肉饭', 'curry-rice', 26, { choices: 'rice', sales: 410 }),
        good('田园沙拉', 'salad', 18, { sales: 230 }),
      ],
      加一点: [
        good('葱香滑蛋', 'egg', 3, { sales: 520 }),
        good('紫菜汤', 'clear-soup', 4, { unit: '碗', sales: 380 }),
        good('金枪鱼饭团', 'rice-ball', 8, { unit: '个', dump: 5.9, dumpLimit: 2, sales: 300 }),
      ],
    },
  },
]
