import type { Seed } from '../orders/past'

/** Past orders to order again: the first and the last can be repeated, the others are refused. */
export const toRepeat: Seed[] = [
  {
    id: 870_401,
    shop: 1001,
    goods: { 红烧牛肉面: 2, 葱油拌面: 2, 卤蛋: 3 },
    remarks: '面和汤分开装',
  },
  { id: 870_402, shop: 1501, goods: { 蒜香烤黑鱼: 1, 米饭: 2 }, soldThen: { status: 0 } },
  { id: 870_403, shop: 1403, goods: { 雪花肥牛: 1, 时蔬拼盘: 1 } },
  { id: 870_404, shop: 1401, goods: { 麻辣藕片: 2, 盐水花生: 1 } },
  {
    id: 870_405,
    shop: 1402,
    goods: { 葡式蛋挞: 2, 新客尝鲜甜甜圈: 1 },
    soldThen: { is_new_buy: 0 },
  },
  // From before the shop had pockets.
  { id: 870_406, shop: 1404, goods: { 照烧鸡腿便当: 1, 金枪鱼饭团: 3 } },
]
