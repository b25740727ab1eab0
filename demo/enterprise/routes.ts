/*
 * Takes an enterprise's application for approval and shows it back, whole to its applicant and in
 * part to everybody else. An application is read and checked in full, then stored with its review
 * state under the caller's uid, where both ways of showing look it up. The public view goes
 * through approved, so an application with any other status is refused there.
 */
import { review, timesOf } from '../identity/review'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { uploads } from '../uploads/records'
import { signedIn } from '../users/records'
import { approved, enterprises } from './records'

const reason = '企业名称与营业执照不一致，请核对后重新提交'

/** What an application says, and what is missing if it doesn't. */
const texts = {
  name: '请填写企业名称',
  logo: '请上传企业logo',
  license: '请上传营业执照',
  company_address: '请填写企业地址',
  company_position: '请在地图上选择企业地址',
  company_intro: '',
  company_trade: '',
  sub_industry_ids: '',
}

function readTexts({ fields }: Call) {
  const told = Object.entries(texts).map(([name, missing]) => {
    const text = fields[name]?.trim() ?? ''
    // A message marks a required text: when the text is blank, refuse ends the call. With an empty
    // message the && stops short, and the blank text is kept.
    return [name, text || (missing && refuse(missing))]
  })
  return Object.fromEntries(told) as typeof texts
}

/** Takes an application. A correction replaces it, and is reviewed anew. */
function verify(call: Call) {
  const { operator, fields } = call
  const { uid } = signedIn(call)
  const earlier = enterprises(operator)[uid]
  const told = { ...readTexts(call), size: Number(fields.size) }
  for (const name of ['logo', 'license'] as const) {
    // A correction may keep its earlier pictures without their being looked up among the uploads.
    const isKnown = told[name] === earlier?.[name] || uploads(operator).has(told[name])
    if (!isKnown) refuse('图片不存在，请重新上传')
  }
  // The negated range also catches NaN, which a missing or non-numeric size becomes; size < 0 ||
  // size > 5 would let it through.
  if (!(told.size >= 0 && told.size <= 5)) refuse('请选择企业规模')
  enterprises(operator)[uid] = review(operator, told, { name: told.name, reason, earlier })
  return []
}

export default {
  '/social_info/companyInfo': call => {
    const enterprise = enterprises(call.operator)[signedIn(call).uid] ?? refuse('您还没有认证企业')
    const { status: verify_status, remark: verify_remark, ...told } = enterprise
    return { ...told, verify_status, verify_remark, ...timesOf(enterprise) }
  },
  '/social_info/companyVerify': verify,
  '/social_info/publicCompanyInfo': ({ operator, fields }) => {
    const enterprise = approved(operator, Number(fields.uid)) ?? refuse('该企业尚未通过认证')
    const { name, logo, size, company_address, company_position, company_trade, company_intro } =
      enterprise
    // Picked by name, so that the licence, the review's status and its remark stay out of the
    // public answer.
    return { name, logo, size, company_address, company_position, company_trade, company_intro }
  },
} satisfies Endpoints
