/*
 * Serves the fixed texts and pictures of a campaign that gives coupons for likes: 18 likes for 5
 * yuan, 38 for 10, 68 for 20. Neither handler reads the call, so the reply is the same for
 * everyone.
 */
import type { Endpoints } from '../protocol/call'

export default {
  '/collectZan/config': () => ({
    share_title: '发圈集赞，外卖券免费拿！',
    share_image: '/posters/likes-card.png',
    share_poster: '/posters/likes.png',
    collect_rules: [
      { coupon_money: 5, count: 18 },
      { coupon_money: 10, count: 38 },
      { coupon_money: 20, count: 68 },
    ],
  }),

  '/collectZan/steps': () => ({
    step1_name: '发一条朋友圈',
    step1_content:
      '住在云澜的朋友看过来～\n楼下的面馆、奶茶、菜市场，点一点就送到家。\n搜“云澜生活”，新人还有红包！',
    step1_images: ['/posters/likes-1.png', '/posters/likes-2.png', '/posters/likes-3.png'],
    step2_name: '集满赞后截图',
    step2_content: '朋友圈要公开可见，保留24小时以上。截图里要看得到点赞的人数。',
    step3_name: '添加客服领券',
    step3_content: '把截图发给福利官“小云”，核对后优惠券直接到账，在“优惠券”里查看。',
    user_wechat: 'yunlan-fuli',
  }),
} satisfies Endpoints
