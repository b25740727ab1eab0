import { apiZoneChange, rtoken } from '@/api/api-list'
import { onLoginExpired } from '@/api/reports'
import { post, StepEnded } from '@/api/service'
import { maybe, quiet } from '@/api/shapes'
import type { Fields } from '@/api/signJiami'
import { quit } from '@/platform/device/app'
import { busy, hideLoading, showModal, showToast } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { messenger, type MessengerError } from '@/platform/messenger'
import { getData, removeData, saveData } from '@/platform/storage'
import { push } from '@/platform/stack/stack'
import { vedarava } from '@/platform/vedarava'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import type { UserInfo } from '@/store/types'
import { confirm } from '../fun/messages'
import { rgoto } from '../fun/navigation'
import { goLogin } from './login'
import { hidePerson, keepRecordsOf } from './personal'
import { getSettings } from '../records'
import { route } from '../route'
import { socket } from '../chat/socket'
import { isOne, same } from '../values'
import { switchZone } from '../zone'

export { forgetPerson, ownerOfScreens } from './personal'

declare module '@/api/replies' {
  interface Replies {
    '/login/app': UserInfo | null
    '/login/mini': UserInfo | null
    '/login/account': UserInfo
    '/login/mini_mobile': { relate_code?: string; msg: string }
    '/customer2/smsLogin': { msg?: string } | null
    '/customer/getMyProfile': Partial<UserInfo> | null
    '/rtoken/rtoken': { token?: string } | null
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** Somebody has signed in: the shop screens load anew. */
    refreshShop: void
  }
}

/** The one place that writes the customer's record: storage, store and what hangs on the person. */
export function setUser(user: Partial<UserInfo>) {
  if (!user.login || !same(user.uid, useStore().userInfo.uid)) socket.forget()
  if (user.login) keepRecordsOf(user.uid)
  saveData('userInfo', user)
  useStore().setUserInfo(user)
}

const signedOut = { login: false, token: '' }

onLoginExpired(() => {
  setUser(signedOut)
  goLogin({ api_status: -1 })
})

/** Everything that is open closes, so that no screen goes on showing what was the customer's. */
export function signOut() {
  setUser({ uid: 0, ...signedOut })
  hidePerson()
  rgoto('/pages/tabbar/user-index')
}

export const exitlogin = () =>
  confirm('确定要退出登录吗?', result => {
    if (result.confirm) signOut()
  })

interface GateOptions {
  /** False only looks and never asks. */
  ask?: boolean
  showCancel?: boolean
  content?: string
  /** What the login screen does when it is done. */
  loginType?: string
}

/** "goLogin" once the customer is on the way to the login screen. */
export async function loginGate({
  ask = true,
  showCancel = true,
  content = '当前未登录，请点击登录',
  loginType = '',
}: GateOptions = {}): Promise<boolean | 'goLogin'> {
  if (useStore().userInfo.login) return true
  if (!ask) return false
  const { confirm } = await showModal({
    title: '温馨提示',
    content,
    showCancel,
    confirmText: '登录',
  })
  if (!confirm) return false
  await goLogin({ type: loginType })
  return 'goLogin'
}

/**
 * Stands before every step that needs a customer: true for one who is signed in, false for one who
 * would not. For one who goes to log in the step ends here.
 */
export async function userIsLogin(options?: GateOptions) {
  const result = await loginGate(options)
  if (result === 'goLogin') throw new StepEnded(result)
  return result
}

/** Signs in with the messenger's account. */
export const commonAuthLogin = () =>
  busy('登录中...', async () => {
    const authResult = await messenger.login().catch(explainRefusal)
    return loginApp({ json: JSON.stringify({ authResult }) })
  })

async function explainRefusal(error: MessengerError): Promise<never> {
  hideLoading()
  if (error.code === '-8') showToast('客户端未安装，请安装微信后再试')
  else {
    const content = '登录失败，错误码' + JSON.stringify(error)
    await showModal({ title: '提示', content, showCancel: false })
  }
  throw new StepEnded(error)
}

/** A yes without a token has signed nobody in. */
function hasToken(user: UserInfo | null): user is UserInfo {
  if (!user?.token) showToast('登录失败，请重试')
  return Boolean(user?.token)
}

export async function loginApp(fields: Fields) {
  const reply = await post('/login/app', fields, { shape: maybe() })
  if (reply.status !== 1 || !hasToken(reply.data)) return undefined
  hideLoading()
  await enterAs(reply.data)
  goToOwnZone()
  events.emit('refreshShop')
  return true
}

/** Signs in with the mini-program's login; a phone may have to be bound first. */
export async function loginMini(fields: Fields, type: string) {
  const reply = await post('/login/mini', fields, { shape: maybe() })
  if (reply.status !== 1 || !hasToken(reply.data)) return false
  hideLoading()
  if (!systemService.IS_BETA) vedarava.log(`UID-${reply.data.uid}登录返回数据`, reply)
  if (mustBindPhone(reply.data)) {
    setUser({ ...reply.data, login: false })
    const bySms = useStore().settings.get_phone_mode === 'sms'
    push(
      route(`/pagesLogin/${bySms ? 'mobile-login/mobile-login' : 'bind-phone/bind-phone'}`, {
        type,
      }),
    )
    return 'bindPhone'
  }
  await enterAs(reply.data)
  if (belongsToZone()) {
    switchZone(useStore().zoneInfo, { byHand: false, stays: true })
  } else {
    await apiZoneChange()
  }
  events.emit('refreshShop')
  events.emit('refreshIndexCoupon')
  return true
}

const mustBindPhone = (user: UserInfo) =>
  isOne(useStore().settings.open_bind_user_phone) &&
  !isOne(user.mobile_verify) &&
  !getData('isAudit') &&
  !systemService.phoneBindExemptAppIds.includes(getData('appId'))

const belongsToZone = () => isOne(useStore().settings.open_zone_visit_apply)

/** Some operators keep everybody in their own zone. Who is there already stays on the present screen. */
function goToOwnZone() {
  const { userInfo, zoneInfo } = useStore()
  const stays = same(userInfo.zone_id, zoneInfo.zone_id)
  if (belongsToZone()) switchZone(zoneInfo, { byHand: false, stays })
}

async function enterAs(user: UserInfo) {
  setUser({ ...user, login: true })
  socket.init()
  // The customer is signed in by now: settings that don't come must not look like a failed login.
  await getSettings().catch(() => {})
}

/** Takes over what the server answers to a name and a password, and leads to the customer's zone. */
export async function loginAccount(user: UserInfo) {
  setUser({ ...user, login: true })
  const home = useStore().zoneList.find(({ zone_id }) => same(zone_id, user.zone_id))
  if (home) await switchZone(home, { stays: true })
}

/** A login may wait for a phone to be bound. */
export function setPhoneBound(bound: boolean) {
  setUser({ ...getData('userInfo'), login: bound })
  if (bound) goToOwnZone()
}

/** The customer's record, fresh from the server where it gives one. */
export async function getProfile() {
  // From the storage, where the request finds it too.
  const { token } = getData('userInfo')
  // Meanwhile the customer may have signed out, or somebody else in.
  const isSamePerson = () => getData('userInfo').token === token
  const reply = await post('/customer/getMyProfile', {}, { shape: quiet(maybe()) })
  if (reply.status !== 1 || !isSamePerson()) return getData('userInfo')
  const user = { ...getData('userInfo'), ...reply.data } as UserInfo
  if (isOne(reply.data?.isr_token)) return renewToken(user, isSamePerson)
  setUser(user)
  return user
}

/** The new token holds from the next start on. */
async function renewToken(user: UserInfo, isSamePerson: () => boolean) {
  saveData('changeToken', true)
  const reply = await rtoken().catch(() => null)
  if (reply?.status !== 1 || !reply.data?.token || !isSamePerson()) {
    removeData('changeToken')
    return user
  }
  setUser({ ...user, token: reply.data.token })
  quit()
  return user
}
