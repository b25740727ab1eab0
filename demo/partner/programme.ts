import { records } from '../protocol/operator'

/** How the operator presents its programme. */
export const programme = records('partnerProgramme', () => ({
  share_title: '我在云澜生活边吃边赚，快来一起分享',
  share_img: '/fixed/buyer/partner/card.png',
  poster: '/fixed/buyer/partner/poster.png',
  background_img: '/fixed/buyer/partner/cover.png',
}))
