/*
 * Serves an operator's partnership pictures and kinds, and stores applications from signed-in
 * users, whose `content` must equal one of the kinds handed out.
 */
import { changesOf } from '../modes'
import { refuse, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { applications, partnership } from './records'

export default {
  '/customer2/getCooperationImgs': ({ operator, mode }) => ({
    imgs: changesOf(mode).noPartnerPictures ? [] : partnership(operator).imgs,
  }),

  '/cooperation/getContentType': ({ operator }) => partnership(operator).kinds,

  '/cooperation/add': call => {
    const { operator, fields } = call
    const { uid } = signedIn(call)
    const { name = '', mobile = '', gender = '', address = '', content = '' } = fields
    // Absent parts become empty strings, so `region` has three entries here; the province is
    // required, while city and area may stay blank.
    const region = [fields.province, fields.city, fields.area].map(part => part ?? '')
    if (!region[0]) refuse('请选择合作区域')
    if (!partnership(operator).kinds.includes(content)) refuse('请选择合作内容')
    applications(operator).push({
      ...{ uid, name, mobile, gender, region, address, content },
      created_at: operator.now(),
    })
  },
} satisfies Endpoints
