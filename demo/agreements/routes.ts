import { refuse, type Endpoints } from '../protocol/call'

const text = (title: string, ...paragraphs: string[]) =>
  `<h3>${title}</h3>` + paragraphs.map(paragraph => `<p>${paragraph}</p>`).join('')

const own = [
  {
    id: 1,
    name: '食品安全承诺',
    content: text(
      '食品安全承诺',
      '平台对每一家入驻商家核验营业执照与食品经营许可证，并每季度复查一次。',
      '收到餐品有异物、变质等问题，请在24小时内联系客服，平台先行赔付。',
    ),
  },
  {
    id: 2,
    name: '骑手配送规范',
    content: text(
      '骑手配送规范',
      '骑手须持健康证上岗，餐箱每日消毒。',
      '未经您同意，骑手不得提前点击送达。',
    ),
  },
]

export default {
  '/common/protocolUser': () => ({
    user_protocol: text(
      '用户协议',
      '欢迎使用云澜生活。您在下单前应确认商品、价格与送达地址；订单支付后由商家备餐、骑手配送。',
      '请勿发布违法、虚假或侵犯他人权益的信息，平台有权删除并停止相关账号的服务。',
    ),
  }),
  '/customer2/getPrivacyProtocol': () => ({
    content: text(
      '用户隐私协议',
      '我们只收集完成服务所必需的信息：手机号用于联系，地址与位置用于配送。',
      '您可以随时在“设置”中注销账户，我们会同时删除您的个人信息。',
    ),
  }),
  '/protocol/platform': () => ({
    content: text(
      '平台资质',
      '营业执照、增值电信业务经营许可证、网络食品交易第三方平台备案均已公示。',
    ),
  }),

  '/customer2/getDiyProtocolList': () => own.map(({ id, name }) => ({ id, name })),
  '/customer2/getDiyProtocolDetails': ({ fields }) =>
    own.find(({ id }) => String(id) === fields.protocol_id) ?? refuse('协议不存在'),
} satisfies Endpoints
