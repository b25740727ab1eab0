import { records } from '../protocol/operator'

export const localGroup = records('localGroup', () => ({
  show_mode: 'shop',
  share_title: '云澜人都在囤的特价团购，到店就能用',
  share_image: '/cards/spicy-hot-pot.png',
  share_poster: '/posters/local-group.png',
}))

/** Shops by the kind of outing; the first kind has them all. */
const kinds: [name: string, icon: string, shops?: number[]][] = [
  ['精选推荐', 'fire'],
  ['火锅烤肉', 'pot-of-food', [2101, 2102, 1503, 1701]],
  ['聚餐正餐', 'bento-box', [2103, 1701]],
  ['甜品茶饮', 'shortcake', [2104, 1701]],
  ['唱歌', 'microphone', [2105]],
  ['电影', 'clapper-board', [2106]],
  ['美发美甲', 'nail-polish', [2107, 2108]],
  ['足疗', 'hot-springs', [2109]],
  ['运动', 'badminton', [2110]],
  ['亲子乐园', 'carousel-horse', [2111]],
  ['住宿', 'bed', [2112]],
  ['生活服务', 'camera', [2113, 2114]],
]

export const cates = kinds.map(([name, icon], index) => ({
  id: index + 1,
  name,
  icon: `/icons/${icon}.png`,
}))

/** Whether a shop belongs to a category; 0 and the first one stand for all. */
export const isOfKind = (shop: number, cate = '') =>
  kinds[Number(cate) - 1]?.[2]?.includes(shop) ?? true
