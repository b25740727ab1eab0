/*
 * Supplies the texts of the `weiyu` locale, where a missing key falls back to `zh` and an unknown
 * one fails the type check.
 */
import type { TextKey } from './zh'

export default {
  bangZhuZhongXin: 'ياردەم بېرىش مەركىزى',
  guanYuWoMen: 'بىز توغرىسىدا',
  yongHuYinSiXieYi: 'خېرىدار مەخپىيەتلىك كېلىشىمى',
  xiaoChengXuYinSiXieYi: '小程序隐私协议',
  kaiQiTiaoShiMoShi: '开启调试模式',
  guanBiTiaoShiMoShi: '关闭调试模式',
  fuZhiTiaoShiXinXi: '复制调试信息',
  tuiChuDengLu: '退出登录',
  qieHuanYuYan: '切换语言',
  shangPinXiangQing: '维语商品详情111',
} satisfies Partial<Record<TextKey, string>>
