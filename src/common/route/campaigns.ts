import type { Path } from '@/platform/stack/routes'

/**
 * The campaign screens that both share cards and QR codes can open. The key is a screen's name in a
 * share card, and `code` is its name in a QR code.
 */
export const campaignPages = {
  'seckill-list': { code: 'seckill', page: '/pagesSeckill/seckill-list/seckill-list' },
  'red-packet': { code: 'redPacket', page: '/pagesRedPacket/red-packet-index/red-packet-index' },
  lucky: { code: 'luckyWheel', page: '/pagesLuckyWheel/lucky-wheel/lucky-wheel' },
  gather: { code: 'gather', page: '/pagesGather/list/list' },
  collectZan: {
    code: 'collectZan',
    page: '/pagesCollectZan/collect-zan-index/collect-zan-index',
  },
  'local-group': { code: 'localGroup', page: '/pagesLocalGroup/goods-list/goods-list' },
  vipLevel: { code: 'vipLevel', page: '/pagesVip/vip-detail' },
  bargainTask: { code: 'bargainTask', page: '/pagesBargain/bargain-task' },
  bargainGoodsList: { code: 'bargainGoodsList', page: '/pagesBargain/bargain-goods-list' },
  'cooperation-image': {
    code: 'cooperationImage',
    page: '/pages/user/cooperation/cooperation-image',
  },
  'cooperation-submit': {
    code: 'cooperationSubmit',
    page: '/pages/user/cooperation/cooperation-submit',
  },
} as const satisfies Record<string, { code: string; page: Path }>
