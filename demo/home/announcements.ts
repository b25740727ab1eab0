import { records } from '../protocol/operator'

/** Indexed by section: 0 takeaway, 1 campus, 2 convenience posts, 3 errands. */
export const announcements = records('announcements', () => [
  [
    {
      title: '老城夜间配送',
      content: '老城区配送到凌晨三点，夜宵放心点，骑手在路上～',
      link: '',
    },
    {
      title: '逢八会员日',
      content: '每月8日、18日和28日，中午和傍晚各发一场满减神券，先领券再下单。',
      link: 'page:/pagesCoupon/sky-coupon',
    },
    {
      title: '雨天配送说明',
      content: '遇到暴雨，送达时间可能延后10至20分钟，感谢您的体谅。',
      link: '',
    },
  ],
  [{ title: '校园圈文明公约', content: '友善发言，请勿发布代考、刷单等信息。', link: '' }],
  [
    {
      title: '便民信息发布',
      content: '租房、招聘和师傅上门按天数收费，其他信息免费发布。',
      link: '',
    },
  ],
  [
    {
      title: '跑腿新增取件服务',
      content: '大学城快递中心可代取，最快15分钟送到宿舍楼下。',
      link: '',
    },
    {
      title: '骑手广场开张了',
      content: '附近有哪些骑手、各有什么本事，都能看到，选中的骑手会来接您的下一单。',
      link: 'page:/pagesRider/rider-square',
    },
    {
      title: '打印文件可以先上传',
      content: '在这里传好文件，再到“帮打印”下单，文件已经选好了。',
      link: 'page:/pagesCommon/upload-file-webview',
    },
  ],
])
