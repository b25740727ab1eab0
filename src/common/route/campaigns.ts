import type { Path } from '@/platform/stack/routes'

/**
 * The screens that share cards as well as codes and posters lead to: by the word that a share card has
 * for one, with the word that a code has for it.
 */
export const campaigns = {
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
