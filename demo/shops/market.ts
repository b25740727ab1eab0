/*
 * Generates the menu of one very large shop from a compact table instead of listing each good.
 * Every row of shelves becomes a menu heading, and shelf crosses its five products with the five
 * sorts into 25 goods. Prices, sales and specials are worked out from the position in that grid,
 * without chance, so the menu is the same on every start.
 */
import { good, type GoodSeed, type ShopSeed } from './seed'

/** The shelves of a big supermarket: name, picture slug, lowest price and products. */
const shelves: [name: string, slug: string, from: number, things: string][] = [
  ['时令水果', 'tangerine', 6, '砂糖橘 沃柑 脐橙 柚子 丑橘'],
  ['进口水果', 'grapes', 18, '提子 车厘子 奇异果 牛油果 蓝莓'],
  ['叶菜', 'green-vegetables', 3, '上海青 生菜 菠菜 空心菜 茼蒿'],
  ['根茎菜', 'potato', 3, '土豆 胡萝卜 白萝卜 山药 红薯'],
  ['瓜果菜', 'tomato', 4, '番茄 黄瓜 茄子 青椒 南瓜'],
  ['菌菇', 'mushroom', 5, '香菇 金针菇 杏鲍菇 平菇 蟹味菇'],
  ['豆制品', 'tofu', 3, '嫩豆腐 老豆腐 香干 千张 腐竹'],
  ['猪肉', 'pork-meat', 18, '里脊 五花肉 前腿肉 排骨 肉末'],
  ['牛羊肉', 'beef', 36, '牛腱子 牛腩 肥牛卷 羊肉卷 羊排'],
  ['禽肉', 'chicken-meat', 14, '三黄鸡 鸡胸肉 鸡翅中 鸭腿 鸡爪'],
  ['水产', 'fish', 16, '鲈鱼 草鱼 花鲢 基围虾 蛤蜊'],
  ['鸡蛋', 'eggs', 9, '土鸡蛋 谷物蛋 鸭蛋 鹌鹑蛋 咸鸭蛋'],
  ['大米杂粮', 'rice', 22, '东北大米 丝苗米 小米 黑米 燕麦米'],
  ['面条粉丝', 'noodles', 7, '挂面 鲜面条 龙须面 红薯粉 米线'],
  ['食用油', 'oil', 39, '菜籽油 花生油 玉米油 葵花籽油 芝麻油'],
  ['酱油醋', 'sauce', 8, '生抽 老抽 香醋 陈醋 蒸鱼豉油'],
  ['调味料', 'pepper', 5, '食盐 白糖 花椒 八角 胡椒粉'],
  ['酱料', 'spicy-sauce', 9, '豆瓣酱 甜面酱 辣椒酱 火锅底料 蚝油'],
  ['方便速食', 'ramen', 5, '红烧牛肉面 酸辣粉 自热米饭 火鸡面 螺蛳粉'],
  ['速冻点心', 'dumplings', 14, '猪肉水饺 虾仁馄饨 奶黄包 手抓饼 汤圆'],
  ['火锅丸子', 'fish-balls', 12, '牛肉丸 墨鱼丸 蟹棒 鱼豆腐 撒尿虾丸'],
  ['鲜奶', 'milk', 8, '鲜牛奶 脱脂奶 高钙奶 早餐奶 羊奶'],
  ['酸奶', 'yogurt', 6, '原味酸奶 草莓酸奶 希腊酸奶 老酸奶 乳酸菌'],
  ['面包糕点', 'croissant', 7, '吐司 餐包 可颂 蛋黄酥 蜂蜜蛋糕'],
  ['饼干', 'cookie', 6, '苏打饼干 曲奇 威化 夹心饼干 消化饼'],
  ['薯片膨化', 'potato-chips', 6, '原味薯片 番茄薯片 虾条 爆米花 雪饼'],
  ['坚果', 'peanut', 15, '花生 瓜子 腰果 核桃 开心果'],
  ['糖果巧克力', 'chocolate', 8, '牛奶巧克力 黑巧克力 奶糖 水果糖 棉花糖'],
  ['矿泉水', 'soda-water', 2, '矿泉水 纯净水 苏打水 气泡水 矿物水'],
  ['碳酸饮料', 'cola', 3, '可乐 雪碧 橙味汽水 无糖可乐 盐汽水'],
  ['茶饮果汁', 'orange-juice', 4, '冰红茶 绿茶 橙汁 乌龙茶 椰汁'],
  ['咖啡冲饮', 'coffee', 12, '速溶咖啡 挂耳咖啡 奶茶粉 麦片 蜂蜜'],
  ['啤酒', 'beer', 5, '纯生啤酒 精酿啤酒 黑啤 白啤 果味啤酒'],
  ['白酒红酒', 'wine', 58, '红葡萄酒 白葡萄酒 清香白酒 米酒 梅子酒'],
  ['冰淇淋', 'ice-cream', 4, '巧克力脆皮 老冰棍 香草雪糕 抹茶甜筒 绿豆冰棒'],
  ['纸品', 'tissue', 11, '抽纸 卷纸 手帕纸 厨房纸 湿巾'],
  ['清洁用品', 'soap', 9, '洗洁精 洗衣液 洁厕液 香皂 垃圾袋'],
  ['个人洗护', 'toothbrush', 13, '牙膏 牙刷 洗发水 沐浴露 护手霜'],
  ['厨房小件', 'spoon', 7, '保鲜膜 保鲜袋 一次性筷子 锅刷 抹布'],
  ['文具电池', 'battery', 5, '5号电池 签字笔 笔记本 胶带 便利贴'],
]

/**
 * The order matters: each step to the right adds 2 yuan in shelf, so moving a sort changes its
 * prices and which goods are on special.
 */
const sorts = ['经典装', '家庭装', '精选', '小份', '超值装']

function shelf([, slug, from, things]: (typeof shelves)[number]): GoodSeed[] {
  // Names are split at single spaces, so a product name can't contain one, and a double space
  // would yield a good without a name.
  return things.split(' ').flatMap((thing, row) =>
    sorts.map((sort, column) => {
      // With from 6, prices run from 6.9 for the first good to 6 + 6 + 8 + 0.9 = 20.9 for the
      // last.
      const price = from + row * 1.5 + column * 2 + 0.9
      // Row and column add up to 8 at most, so only a sum of 5 matches: four goods a shelf. The
      // special price is 80% rounded down to a tenth: 16.4 gives 131.2, then 131, then 13.1. The
      // others get no dump key at all.
      const dump = (row + column) % 6 === 5 ? { dump: Math.floor(price * 8) / 10 } : {}
      return good(`${thing}（${sort}）`, slug, price, {
        unit: '件',
        sales: 20 + row * column * 9,
        ...dump,
      })
    }),
  )
}

/** Forty shelves with a thousand products, to show that the menu copes with a large shop. */
export const market: ShopSeed = {
  id: 1208,
  slug: 'supermarket',
  name: '万家惠生活超市',
  tags: ['超市便利', '水果生鲜'],
  at: ['云澜大道', 120, -1],
  score: 4.8,
  sales: 5120,
  minutes: 35,
  start: 25,
  fee: 2,
  labels: ['一千种商品'],
  off: [
    [59, 5],
    [99, 12],
  ],
  menu: Object.fromEntries(shelves.map(row => [row[0], shelf(row)])),
}
