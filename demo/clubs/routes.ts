/*
 * Answers the club endpoints: browsing, joining, founding and editing clubs, handing out roles,
 * and listing members and activities. Handlers check the caller and the fields first and only then
 * change the operator's records, so a refused call leaves nothing half done. Stored rows are
 * changed in place, while lists are filtered, completed with counts and cut into pages for each
 * call. Joining is the one step that ends later, when a timer on the operator's clock admits the
 * applicant.
 */
import { page, refuse, type Call, type Endpoints } from '../protocol/call'
import { written } from '../protocol/operator'
import { uploads } from '../uploads/records'
import { signedIn, visitor } from '../users/records'
import {
  activities,
  checkManager,
  clubNamed,
  clubs,
  joined,
  members,
  membersOf,
  roleIn,
} from './records'
import { cates, type Activity, type Club, type Member } from './seed'

const activitiesOf = ({ operator }: Call, { id }: Club) =>
  activities(operator).filter(({ club_id }) => club_id === id)

/**
 * Both counts are worked out for each call rather than stored, so they follow admissions and new
 * activities by themselves.
 */
const clubShown = (call: Call, club: Club) => ({
  ...club,
  member_count: joined(call, club).length,
  activity_count: activitiesOf(call, club).length,
})

const memberShown = ({ joined_at, ...member }: Member) => ({
  ...member,
  created_at: written(joined_at),
})

/**
 * Blanks for the answers an applicant gives. Spread over a member, they hide those answers; in
 * enrol they fill a row that is admitted at once.
 */
const untold = { name: '', phone: '', grade: '', number: '' }

/**
 * Splitting an empty text gives one empty string, which the filter drops: "a,,b" becomes a and b,
 * and "" becomes an empty list.
 */
const split = (text = '') => text.split(',').filter(Boolean)

/**
 * Counts are negated so that an ascending sort puts the largest first: 23 members rank as -23,
 * ahead of 14 as -14.
 */
const orders: Partial<Record<string, (call: Call) => (club: Club) => number>> = {
  activity_count: call => club => -activitiesOf(call, club).length,
  member_count: call => club => -joined(call, club).length,
}

function listed(call: Call) {
  const { cate_id, order_by = '' } = call.fields
  const rows = clubs(call.operator).filter(({ cate }) => !cate_id || String(cate.id) === cate_id)
  // Without a known order_by there is no rank, and the clubs stay in stored order.
  const rank = orders[order_by]?.(call)
  return rank ? rows.toSorted((one, other) => rank(one) - rank(other)) : rows
}

/** A picture must have been uploaded, or be one that the club has already. */
function checkPictures({ operator }: Call, paths: string[], kept: string[] = []) {
  // On an update, kept holds the club's present pictures, which need not be among the uploads. A
  // new club has none, so each of its pictures must be uploaded.
  if (!paths.every(path => uploads(operator).has(path) || kept.includes(path)))
    refuse('图片不存在，请重新上传')
  return paths
}

/** What a club's leader may set. */
function changed(call: Call, club?: Club) {
  const { fields } = call
  const name = fields.name?.trim() || refuse('请输入社团名称')
  // A missing or non-numeric limit becomes NaN, which fails the comparison below just as 0 and
  // negative numbers do.
  const limit = Number(fields.limit_count)
  if (!(limit > 0)) refuse('招收人数要填数字')
  // Applicants who still wait are not counted here, only admitted members.
  if (club && limit < joined(call, club).length) refuse('招收人数不能少于现有成员')
  // Only the first icon is used, and none at all gives an empty string.
  const [icon = ''] = checkPictures(call, split(fields.icon), club && [club.icon])
  return {
    name,
    intro: fields.intro ?? '',
    icon,
    background_images: checkPictures(
      call,
      split(fields.background_images),
      club?.background_images,
    ),
    tags: split(fields.tags),
    limit_count: String(limit),
    join_condition: split(fields.join_condition),
    status: fields.status === '1' ? 1 : 0,
  }
}

/**
 * Adds the caller to a club. The id builds on the number of rows, in a range above the seeded ids:
 * after the 396 seeded rows the next one is 810396. Answers are kept only for an application,
 * status 0.
 */
function enrol(call: Call, club_id: number, role: number, status: number) {
  const { operator, fields } = call
  const { uid, nick_name, avatar_url } = signedIn(call)
  const { name = '', phone = '', grade = '', number = '' } = fields
  const member: Member = {
    id: 810_000 + members(operator).length,
    club_id,
    uid,
    user: { nick_name, avatar_url },
    role,
    status,
    ...(status ? untold : { name, phone, grade, number }),
    joined_at: operator.now(),
  }
  members(operator).push(member)
  return member
}

/** Seconds until a leader has admitted an applicant. */
const ADMISSION = 20

function join(call: Call) {
  const club = clubNamed(call, call.fields.club_id)
  const { uid } = signedIn(call)
  // Looks through applicants too, so nobody can apply twice while the first application waits.
  const own = membersOf(call, club).find(member => member.uid === uid)
  if (own) refuse(own.status ? '你已经是社团成员' : '你的申请正在审核，请耐心等待')
  if (!club.status) refuse('社团暂停招收')
  if (joined(call, club).length >= Number(club.limit_count)) refuse('社团人数已满')
  const labels: Partial<Record<string, string>> = {
    name: '姓名',
    phone: '联系方式',
    grade: '院级班级',
    number: '学生编号',
  }
  // join_condition holds the names of the fields to fill in; the first one left blank is named in
  // the refusal by its label.
  const missing = club.join_condition.find(key => !call.fields[key]?.trim())
  if (missing) refuse(`请填写${labels[missing] ?? missing}`)
  const member = enrol(call, club.id, 0, 0)
  // The timer changes the very object that enrol put into the records, so every later lookup sees
  // the admission.
  call.operator.after(ADMISSION, () => (member.status = 1))
  return []
}

function create(call: Call) {
  const { operator, fields } = call
  const cate = cates.find(({ id }) => String(id) === fields.cate_id) ?? refuse('请选择社团类型')
  // changed refuses bad fields before the club is stored, and it returns neither id nor cate,
  // which are set only here.
  const club: Club = { id: 301 + clubs(operator).length, cate, ...changed(call) }
  if (clubs(operator).some(({ name }) => name === club.name)) refuse('已经有同名的社团')
  clubs(operator).push(club)
  // The founder becomes leader, role 2, and is admitted at once with status 1.
  enrol(call, club.id, 2, 1)
  return { id: club.id }
}

/** Only the leader gives roles. Whoever hands the club over becomes an ordinary member. */
function changeRole(call: Call) {
  const { operator, fields } = call
  const member =
    members(operator).find(({ id }) => String(id) === fields.member_id) ?? refuse('成员不存在')
  // The club comes from the member's row, so the caller's rights are checked against the club that
  // the member is in.
  const club = { id: member.club_id }
  const role = Number(fields.role)
  if (![0, 1, 2].includes(role)) refuse('身份不存在')
  checkManager(call, club)
  // An unchanged role succeeds before the leader check, so a deputy may send it too.
  if (role === member.role) return []
  if (roleIn(call, club) !== 2) refuse('只有团长可以设置身份')
  if (member.role === 2) refuse('请先把团长身份转让给其他成员')
  // The caller is the leader at this point, so the search finds a row. It has to run before the
  // new role is set, or it could find the successor and demote them instead.
  if (role === 2) joined(call, club).find(one => one.role === 2)!.role = 0
  member.role = role
  return []
}

function memberList(call: Call) {
  const { club_id, status = '1', keyword = '' } = call.fields
  const club = clubNamed(call, club_id)
  if (status === '0') checkManager(call, club)
  // visitor comes first because roleIn needs a signed-in user, while this list is also open to
  // people without a login. Role 0 turns into false, so ordinary members see no answers either.
  const manages = Boolean(visitor(call) && roleIn(call, club))
  // Answers are blanked before the keyword search, so a search by somebody else cannot match a
  // hidden name or phone.
  const rows = membersOf(call, club)
    // What somebody told the club is for its leader and the deputies.
    .map(member => (manages ? member : { ...member, ...untold }))
    .filter(member => String(member.status) === status)
    .filter(({ user, name, phone }) =>
      `${user.nick_name} ${name} ${phone}`.includes(keyword.trim()),
    )
    .toSorted((one, other) => other.role - one.role)
  return page(rows.map(memberShown), call)
}

function mine(call: Call) {
  const { uid } = signedIn(call)
  // The status must be given: "1" finds clubs joined, "0" those applied to, and a missing one
  // finds nothing.
  const own = members(call.operator).filter(
    member => member.uid === uid && String(member.status) === call.fields.status,
  )
  return clubs(call.operator).filter(({ id }) => own.some(({ club_id }) => club_id === id))
}

function createActivity(call: Call) {
  const { operator, fields } = call
  const club = clubNamed(call, fields.club_id)
  // Compares with undefined because an ordinary member's role 0 is enough here.
  if (roleIn(call, club) === undefined) refuse('加入社团后才能创建活动')
  const [picture] = checkPictures(call, split(fields.background_images))
  const activity: Activity = {
    id: 501 + activities(operator).length,
    club_id: club.id,
    name: fields.name?.trim() || refuse('请输入活动名称'),
    icon: picture ?? club.icon,
    count: 1,
  }
  // New activities go to the front, so lists show the latest first.
  activities(operator).unshift(activity)
  return { id: activity.id }
}

export default {
  '/club/recommendClubs': call =>
    clubs(call.operator)
      .map(club => clubShown(call, club))
      .toSorted((one, other) => other.member_count - one.member_count)
      .slice(0, 6),
  '/club/cates': call => page(cates, call),
  '/club/clubs': call =>
    page(
      listed(call).map(club => clubShown(call, club)),
      call,
    ),
  '/club/clubDetail': call => clubShown(call, clubNamed(call, call.fields.club_id)),
  '/club/clubUserRole': call => ({
    role: roleIn(call, clubNamed(call, call.fields.club_id)) ?? null,
  }),
  '/club/clubJoin': join,
  '/club/clubCreate': create,
  '/club/clubUpdate': call => {
    const club = clubNamed(call, call.fields.club_id)
    checkManager(call, club)
    // Assigning into the stored club keeps its id and category, which changed does not return.
    Object.assign(club, changed(call, club))
    return []
  },
  '/club/memberList': memberList,
  '/club/memberDetail': call => {
    const member = members(call.operator).find(({ id }) => String(id) === call.fields.member_id)
    if (!member) return refuse('成员不存在')
    // Contact details are shown in full below, so only the leader and deputies of this member's
    // club get past here.
    checkManager(call, { id: member.club_id })
    return memberShown(member)
  },
  '/club/memberRoleChange': changeRole,
  '/club/myJoinClubs': call =>
    page(
      mine(call).map(club => clubShown(call, club)),
      call,
    ),
  '/club/activityList': call => {
    const { club_id } = call.fields
    const rows = activities(call.operator).filter(
      activity => !club_id || String(activity.club_id) === club_id,
    )
    return page(rows, call)
  },
  '/club/myJoinActivityList': call => {
    const own = mine(call)
    const rows = activities(call.operator).filter(({ club_id }) =>
      own.some(({ id }) => id === club_id),
    )
    return page(rows, call)
  },
  '/club/activityCreate': createActivity,
} satisfies Endpoints
