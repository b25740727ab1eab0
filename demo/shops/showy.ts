import { good, type ShopSeed } from './seed'

/** Shops that customise their screen more than most. */
export const showy: ShopSeed[] = [
  {
    id: 1501,
    slug: 'spicy-fish-pot',
    name: '江边炉火烤鱼·小龙虾（灯市街总店）',
    tags: ['烧烤夜宵', '美食快餐'],
    at: ['灯市街', -220, 1],
    score: 4.8,
    sales: 1360,
    minutes: 45,
    start: 30,
    fee: 3,
    labels: ['活鱼现烤'],
    off: [
      [88, 10],
      [158, 25],
    ],
    more: {
      notice:
        '<b>活鱼现杀现烤，出餐约需25分钟。</b>\n默认中辣，不吃辣请选蒜香味。\n保温锅不用退回。',
      first_discount: 8,
      shop_gift_status: 1,
      sub_deliver_min: 2,
      cates_child_level: 1,
    },
    rewards: { open_shop_pay_return_coupon: 1, month_card_max_discount: 6 },
    look: { cover: 'spicy-fish-pot', offersOpen: 'at once' },
    collected: ['suggests', 'hots', 'dumps', 'seckills', 'groupons'],
    shelves: {
      香辣味: { within: '烤鱼' },
      蒜香味: { within: '烤鱼' },
      小龙虾: { label: '当季', banner: 'crayfish' },
    },
    menu: {
      烤鱼: [
        good('炉火招牌烤鱼', 'spicy-fish-pot', 98, {
          label: '招牌',
          short: '两斤半清江鱼，配豆腐、藕片和土豆，够两三个人吃',
          dump: 78,
          sales: 620,
        }),
      ],
      香辣味: [
        good('香辣烤鲈鱼', 'chili-fish-pot', 108, { sales: 240 }),
        good('麻辣烤鱼单人锅', 'mala-fish-pot', 42, {
          groupon: { cate: '烧烤夜宵', price: 29.9, people_count: 2 },
          sales: 380,
        }),
      ],
      蒜香味: [
        good('蒜香烤鲈鱼', 'clear-fish-pot', 108, { sales: 190 }),
        good('蒜香烤黑鱼', 'fish-tofu-pot', 118, { offShelf: true, sales: 60 }),
      ],
      小龙虾: [
        good('十三香小龙虾', 'crayfish', 88, { label: '招牌', stock: 8, sales: 540 }),
        good('麻辣虾尾', 'spicy-crayfish', 46, { seckill: { price: 26.9 }, sales: 310 }),
        good('冰醉小龙虾', 'lobster', 98, { dump: 65, soldOut: true, sales: 150 }),
      ],
      大闸蟹: [],
      配菜饮品: [
        good('鲜切藕片', 'lotus-root', 6, { notAlone: true, sales: 280 }),
        good('米饭', 'rice', 2, { unit: '碗', notAlone: true, sales: 1210 }),
        good('冰镇酸梅汤', 'plum-juice', 12, { unit: '扎', dump: 6.9, sales: 330 }),
      ],
    },
  },
  {
    id: 1502,
    slug: 'chicken-rice',
    name: '文庙街社区食堂',
    tags: ['美食快餐'],
    at: ['文庙街', -160, -1],
    score: 4.7,
    sales: 940,
    minutes: 30,
    start: 12,
    fee: 1,
    labels: ['少油少盐'],
    more: {
      show_month_sale: 0,
      peak_hours: [
        { start_at: '11:00', end_at: '13:00' },
        { start_at: '17:00', end_at: '19:00' },
      ],
      peak_message: '堂食排队的街坊多，外卖可能晚到一刻钟',
      open_popup_anounce: 1,
      popup_text: '每周一换菜单。\n家里有老人需要软饭的，请在备注里告诉我们。',
      popup_image: '/banners/old-town.png',
      open_shop_vip: 1,
      shop_vip_diy_name: '街坊饭卡',
      takes_members: false,
    },
    look: { offersOpen: 'never', hidesSales: true },
    menu: {
      今日套餐: [
        good('香菇滑鸡套餐', 'mushroom-chicken-rice', 15),
        good('红烧肉套餐', 'braised-pork-rice', 18),
        good('番茄炒蛋套餐', 'tomato-egg-rice', 12),
      ],
      例汤: [good('紫菜蛋花汤', 'plain-egg-soup', 3, { unit: '碗' })],
    },
  },
  {
    id: 1503,
    slug: 'beef-skewers',
    name: '炭小二烤肉',
    tags: ['烧烤夜宵'],
    at: ['澜江大道', 520, -1],
    score: 4.6,
    sales: 610,
    minutes: 40,
    start: 30,
    fee: 3,
    labels: ['有包间', '免费停车'],
    menu: {
      烤好送到: [
        good('炭烤牛肋条', 'beef-skewers', 38, { sales: 260 }),
        good('蜜汁五花肉', 'pork-skewers', 29, { sales: 310 }),
        good('烤时蔬拼盘', 'vegetable-skewers', 16, { sales: 140 }),
      ],
      到店团购: [
        good('双人烤肉套餐', 'beef-bbq', 198, {
          localDeal: { price: 128, tags: ['免预约'] },
          sales: 220,
        }),
        good('工作日单人午餐', 'pork-rice-set', 39.8, {
          localDeal: { price: 19.9, stocks: 26, limit_buys: 1, limit_date: [1, 2, 3, 4, 5] },
          sales: 180,
        }),
      ],
    },
  },
]
