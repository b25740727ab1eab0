import { refuse, type Endpoints } from '../protocol/call'
import { records } from '../protocol/operator'
import { shops } from '../shops/catalogue'
import { visitor } from '../users/records'
import { announcements } from './announcements'
import { layouts, secondPages } from './layouts'

/** How often users bought from a shop, by uid and shop id. */
const purchases = records(
  'purchases',
  () =>
    new Map([
      [
        20001,
        new Map([
          [1101, 12],
          [1001, 7],
          [1201, 3],
          [1007, 2],
        ]),
      ],
    ]),
)

const buyers = ['小鹿乱撞', '阿杰', '桂子树下', '一只橘猫', '米市口老王', '今天不减肥', '晴天']

export default {
  '/user/getDiyInfo': ({ operator, fields }) => {
    const all = layouts(operator)
    const { order } = all.find(({ id }) => String(id) === fields.diy_config_id) ?? all[0]
    return { order }
  },

  '/user/getCustomSecondPageConfig': ({ operator, fields }) =>
    secondPages(operator).find(({ id }) => String(id) === fields.custom_page_id) ??
    refuse('页面不存在'),

  '/user/getShoppingLogs': call => {
    const counts = purchases(call.operator).get(visitor(call)?.uid ?? 0)
    return shops(call.operator)
      .map(({ id, name, image_url }) => ({
        shop_id: id,
        title: name,
        image_url,
        payCount: counts?.get(id) ?? 0,
      }))
      .filter(({ payCount }) => payCount)
      .toSorted((a, b) => b.payCount - a.payCount)
  },

  '/announce/newest': ({ operator, fields }) =>
    announcements(operator)[Number(fields.column_type ?? 0)] ?? [],

  '/customer/getBroadcast': () =>
    buyers.map((nick_name, index) => ({ nick_name, avatar_url: `/avatars/${index + 1}.png` })),
} satisfies Endpoints
