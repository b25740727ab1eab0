import { refuse, type Call, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { identities } from './records'
import { review, timesOf } from './review'

const reason = '姓名与学籍信息不一致，请填写真实姓名'

/** Takes an application, or after a refusal another one. */
function apply(call: Call) {
  const { operator, fields } = call
  const { uid } = signedIn(call)
  const earlier = identities(operator)[uid]
  if (earlier?.status === 0) refuse('您的申请正在审核，请勿重复提交')
  if (earlier?.status === 1) refuse('您已通过认证')
  const realname = (fields.realname ?? '').trim() || refuse('请填写真实姓名')
  const phone = (fields.phone ?? '').trim()
  if (!/^1\d{10}$/.test(phone)) refuse('手机号格式不对')
  const terms = { name: realname, reason, earlier }
  identities(operator)[uid] = review(operator, { realname, phone }, terms)
  return []
}

export default {
  // Like any record without fields, a missing identity is written as an empty list.
  '/campusInfo/userAuthDetail': call => {
    const identity = identities(call.operator)[signedIn(call).uid]
    return identity ? { ...identity, ...timesOf(identity) } : []
  },
  '/campusInfo/userAuthAdd': apply,
  '/campusInfo/userAuthEdit': apply,
} satisfies Endpoints
