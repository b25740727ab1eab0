/*
 * Maps the app's start, marketing and update requests to their replies. What can differ by
 * operator or mode is read from the records on each call, and the rest is written out here.
 */
import type { Endpoints } from '../protocol/call'
import { marketing, miniInfoOf, modules, packages, reviewedVersion, tabsOf } from './records'

/**
 * `tabsOf` is wrapped so that only the call reaches it and its second parameter keeps its default.
 * `getDiyNavA` names its two tabs itself.
 */
export default {
  '/guest/common/gettime': ({ operator }) => operator.now(),
  '/agency/getMiniInfo': miniInfoOf,
  '/agency/getAuditVersion': reviewedVersion,
  '/agency/getDiyNav': call => tabsOf(call),
  '/customer2/getDiyNavA': call => tabsOf(call, ['run', 'user']),

  '/home/getSpecialSetting': ({ operator }) => marketing(operator),
  '/home/getMarketConfig': ({ operator }) => modules(operator),
  '/redPacket/config': () => ({ status: 1, background_image: '/fixed/buyer/index/red-packet.png' }),
  '/wechat_publisher/setting': () => ({ ad_ids: {} }),

  '/update/latestV2': ({ operator, fields }) =>
    packages(operator)[fields.hu === '1' ? 'resource' : 'full'],

  '/customer2/getMiniTemplates': () => [
    { template_id: 'order-accepted', title: '商家接单通知' },
    { template_id: 'order-arrived', title: '订单送达提醒' },
  ],
  '/customer2/getSalesManager': () => ({
    name: '周经理',
    phone: '13800002025',
    weixin: 'yunlan-life',
  }),
} satisfies Endpoints
