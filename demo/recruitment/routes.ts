/*
 * Takes in driver applications. The handler needs a signed-in user, turns away a second
 * application while an earlier one is still under review, then has `faultOf` check the form and
 * stores it only if no fault is found. Both refusals throw, so nothing after them runs.
 */
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { uploads } from '../uploads/records'
import { signedIn } from '../users/records'
import { isRegion } from '../zones/regions'
import { zones } from '../zones/records'
import { driverApplications } from './records'

const DAY = 86_400
const YEAR = 365.25 * DAY

/** How long the operator takes to look at an application. */
const REVIEW = 3 * DAY

const classes = ['C1', 'C2', 'B1', 'B2', 'A1', 'A2', 'A3']

/** The years since a day such as 1990-01-31; NaN if there is no such day. */
const yearsSince = (day: string, now: number) => (now - Date.parse(day) / 1000) / YEAR

/** An identity card's number holds the day of birth. Its last digit but one is odd for men. */
function readIdCard(text = '', now: number) {
  // A number of the wrong shape leaves all parts undefined. The age is then NaN, which fails every
  // comparison in `faultOf`.
  const [, year, month, day, order] = /^\d{6}(\d{4})(\d\d)(\d\d)(\d{3})[\dX]$/i.exec(text) ?? []
  // An order of 123 is odd and gives 60, 124 gives 55.
  return { age: yearsSince(`${year}-${month}-${day}`, now), oldest: Number(order) % 2 ? 60 : 55 }
}

/** The first thing that is wrong with an application. */
function faultOf({ operator, fields, form }: Call, uid: number) {
  const now = operator.now()
  const { age, oldest } = readIdCard(fields.id_card, now)
  const experience = yearsSince(fields.first_license_date ?? '', now)
  const isThere = (photo = '') => uploads(operator).has(photo)
  const isZone = zones(operator).some(({ zone_id }) => String(zone_id) === fields.zone_id)

  // The order decides which message the user sees. `age >= 0` stands before the age range so that
  // an unreadable number is reported as such, not as a wrong age. All conditions are evaluated
  // while the list is built, so each must cope with missing fields. The mark comes from `form`,
  // since `fields` lacks it.
  const checks: [isFine: unknown, message: string][] = [
    [fields.kind === '3', '暂不接受这类报名'],
    [fields.user_id === String(uid) && fields.agency_mark === form.mark, '请重新验证手机号码'],
    [/^1\d{10}$/.test(fields.phone ?? ''), '手机号码不正确'],
    [isZone, '报名站点不存在'],
    [isRegion(fields.live_zone), '请选择居住地'],
    [fields.real_name?.trim(), '请填写姓名'],
    [age >= 0, '身份证号不正确'],
    [age >= 21 && age < oldest + 1, `年龄须在 21 至 ${oldest} 周岁之间`],
    [isThere(fields.id_card_image_front), '请重新上传身份证正面照'],
    [isThere(fields.id_card_image_back), '请重新上传身份证反面照'],
    [isRegion(fields.home_town), '请选择籍贯'],
    [fields.emergency_name?.trim(), '请填写紧急联系人姓名'],
    [/^[\d-]{7,13}$/.test(fields.emergency_phone ?? ''), '紧急联系人号码不正确'],
    [fields.emergency_phone !== fields.phone, '紧急联系人不能是本人'],
    [fields.emergency_relationship, '请选择联系人关系'],
    [isThere(fields.driver_license_front), '请重新上传驾驶证正面照'],
    [isThere(fields.driver_license_back), '请重新上传驾驶证反面照'],
    [fields.driver_license_no?.trim(), '请填写驾驶证档案编号'],
    [classes.includes(fields.quasi_type ?? ''), '准驾车型不正确'],
    [experience >= 3, '驾龄须满 3 年'],
  ]
  return checks.find(([isFine]) => !isFine)?.[1]
}

export default {
  '/my/createEnter': call => {
    const { operator, fields } = call
    const { uid } = signedIn(call)
    const all = driverApplications(operator)
    const now = operator.now()
    // An application sent at second 0 blocks another until second 259,200, when it no longer
    // counts. Old ones stay in the list.
    if (all.some(sent => sent.uid === uid && sent.created_at > now - REVIEW))
      refuse('您的报名正在审核，请勿重复提交')
    const fault = faultOf(call, uid)
    if (fault) refuse(fault)
    all.push({ uid, created_at: now, fields })
  },
} satisfies Endpoints
