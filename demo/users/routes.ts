/*
 * Logs users in by messenger, account or phone code, and edits their record. A phone proved before
 * login is only noted under its device, from where a messenger login on that device copies it to
 * the user. A phone proved after login goes to the signed-in user at once. User objects are
 * changed in place in the operator's list, so no step has to save them.
 */
import { randomBytes } from 'node:crypto'
import { creditInvitation } from '../invitations/records'
import { rewardTask } from '../points/tasks'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { records } from '../protocol/operator'
import { personIn, takePhone } from './messenger'
import { accounts, signedIn, signIn, signOut, userOf, users, type User } from './records'

/** The demo sends no text messages, so this code is valid for every number. */
const SMS_CODE = '123456'

const phones = records('phones', () => ({
  /** Numbers that asked for a code. */
  asked: new Set<string>(),
  /** The number that each device verified before its messenger login. */
  ofDevice: new Map<string, string>(),
}))

/**
 * Needs an earlier send step for the same number, because only that puts it into the asked set.
 */
function provedPhone({ operator, fields: { phone = '', code } }: Call) {
  if (!phones(operator).asked.has(phone)) refuse('请先获取验证码')
  if (code !== SMS_CODE) refuse(`验证码不正确，演示请填 ${SMS_CODE}`)
  return phone
}

/** Remembers a verified number for the next messenger login on the same device. */
function relate({ operator, device }: Call, phone: string) {
  phones(operator).ofDevice.set(device, phone)
  return { relate_code: randomBytes(8).toString('hex'), msg: '手机号验证成功，请继续授权登录' }
}

/**
 * Object.assign changes and returns the stored user itself, so the reply already shows the new
 * number.
 */
function bind(call: Call, phone: string) {
  return Object.assign(signedIn(call), { mobile: phone, mobile_verify: 1 })
}

/** A newcomer earns their first points, and some for whoever has invited them. */
function welcome({ operator, invitedBy }: Call, user: User) {
  rewardTask(operator, user.uid, 'register')
  rewardTask(operator, user.uid, 'login')
  creditInvitation(operator, user, invitedBy)
}

function messengerUser(call: Call) {
  const { operator, fields, device } = call
  const person = personIn(operator, fields.json) ?? refuse('微信授权已失效，请重新登录')
  // userOf adds a record only for an unknown openid, so a list that has grown marks a newcomer.
  // The length must be read before that call.
  const known = users(operator).length
  const user = userOf(operator, person)
  if (users(operator).length > known) welcome(call, user)
  const phone = phones(operator).ofDevice.get(device)
  return phone ? Object.assign(user, { mobile: phone, mobile_verify: 1 }) : user
}

const sharedPhone = ({ operator, fields }: Call) =>
  takePhone(operator, fields.code) ?? refuse('手机号授权已失效，请重试')

export default {
  '/login/app': call => signIn(call.operator, messengerUser(call)),
  '/login/mini': call => signIn(call.operator, messengerUser(call)),

  '/login/account': ({ operator, fields }) => {
    const account = accounts(operator).find(
      ({ username, password }) => username === fields.username && password === fields.password,
    )
    // A failed match leaves account undefined, and no user has an undefined uid. Wrong credentials
    // and an account whose user is gone thus end in the same refusal.
    const user = users(operator).find(({ uid }) => uid === account?.uid)
    return signIn(operator, user ?? refuse('账号或密码不正确，演示账号 demo，密码 123456'))
  },

  '/login/mini_mobile': call => relate(call, sharedPhone(call)),
  '/my/verifyPhone': call => bind(call, sharedPhone(call)),

  '/customer2/smsLogin': call => {
    const { phone = '', _: step } = call.fields
    if (!/^1\d{10}$/.test(phone)) refuse('手机号格式不正确')
    // Only the login step checks the code; any other step registers the number as asked.
    if (step === 'login') return relate(call, provedPhone(call))
    phones(call.operator).asked.add(phone)
  },
  '/customer2/verifyPhoneSms': call => bind(call, provedPhone(call)),

  '/customer/getMyProfile': signedIn,

  '/my/saveProfile': call => {
    const { field1, nick_name, gender } = call.fields
    const user = signedIn(call)
    if (!nick_name) refuse('请输入昵称')
    Object.assign(user, { nick_name, gender: Number(gender) || 0 })
    if (field1) user.avatar_url = field1
  },

  '/my/shutdown_account': call => {
    const all = users(call.operator)
    // signedIn refuses a visitor before splice runs, so indexOf can't yield -1, which would remove
    // the last user of the list.
    all.splice(all.indexOf(signedIn(call)), 1)
    signOut(call)
  },

  '/rtoken/rtoken': call => {
    // The user has to be found before signOut, since the old token is what leads to them.
    const user = signedIn(call)
    signOut(call)
    user.isr_token = 0
    return { token: signIn(call.operator, user).token }
  },
} satisfies Endpoints
