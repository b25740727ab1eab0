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
import { forgetPerson, hidePerson, keepRecordsOf } from './personal'
import { renewSettings } from '../records'
import { route } from '../route'
import { socket } from '../chat/socket'
import { isOne, same } from '../values'
import { switchZone } from '../zone'

export { ownerOfScreens } from './personal'

declare module '@/api/replies' {
  interface Replies {
    '/login/app': UserInfo | null
    '/login/mini': UserInfo | null
    '/login/account': UserInfo
    '/login/mini_mobile': { relate_code?: string; msg: string } | null
    '/customer2/smsLogin': { msg?: string } | null
    '/customer/getMyProfile': Partial<UserInfo> | null
    '/rtoken/rtoken': { token?: string } | null
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A customer has signed in, so the shop screens must reload. */
    refreshShop: void
  }
}

/** Stores the user record, and resets the chat and the personal data when the user changes. */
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

/** Closes all screens, so that none goes on showing the customer's data. */
export function signOut() {
  setUser({ uid: 0, ...signedOut })
  hidePerson()
  rgoto('/pages/tabbar/user-index')
}

/** Leaves nothing of a closed account on the phone. Its screens stay open until `signOut`. */
export function forgetAccount() {
  setUser({ uid: 0, ...signedOut })
  forgetPerson()
}

export const exitlogin = () =>
  confirm('确定要退出登录吗?', result => {
    if (result.confirm) signOut()
  })

interface GateOptions {
  /** Set to false to check the login without offering to log in. */
  ask?: boolean
  showCancel?: boolean
  content?: string
  /** What the login screen does when it is done. */
  loginType?: string
}

/** Returns whether the customer is signed in, or "goLogin" if they agreed to open the login screen. */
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
 * Call this before anything that needs a login. Returns true if the customer is signed in and false
 * if they decline to log in. If they go to the login screen, it throws `StepEnded`.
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

/** Returns the code by which the operator's server knows the messenger's account, and signs nobody in. */
export const messengerCode = () =>
  busy('登录中...', () => messenger.loginCode().catch(explainRefusal))

async function explainRefusal(error: MessengerError): Promise<never> {
  hideLoading()
  if (error.code === '-8') showToast('客户端未安装，请安装微信后再试')
  else {
    const content = '登录失败，错误码' + JSON.stringify(error)
    await showModal({ title: '提示', content, showCancel: false })
  }
  throw new StepEnded(error)
}

/** A successful reply without a token still means that the login failed. */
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
  events.emit('refreshIndexCoupon')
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

/** Some operators keep customers in their home zone. One who is there already stays on this screen. */
function goToOwnZone() {
  const { userInfo, zoneInfo } = useStore()
  const stays = same(userInfo.zone_id, zoneInfo.zone_id)
  if (belongsToZone()) switchZone(zoneInfo, { byHand: false, stays })
}

async function enterAs(user: UserInfo) {
  setUser({ ...user, login: true })
  socket.init()
  // The customer is signed in by now, so failing to load the settings must not fail the login.
  await renewSettings().catch(() => {})
}

/** Stores the user from a login with name and password, and switches to their home zone. */
export async function loginAccount(user: UserInfo) {
  setUser({ ...user, login: true })
  const home = useStore().zoneList.find(({ zone_id }) => same(zone_id, user.zone_id))
  if (home) await switchZone(home, { stays: true })
}

/** Completes a login that was waiting for a phone number to be bound, or leaves it signed out. */
export function setPhoneBound(bound: boolean) {
  setUser({ ...getData('userInfo'), login: bound })
  if (bound) goToOwnZone()
}

/** How often the customer has saved their profile since the app started. */
let timesSaved = 0

/** Takes over what the customer has just saved, so that every screen goes on from there. */
export function changeProfile(saved: Partial<UserInfo>) {
  timesSaved++
  setUser({ ...getData('userInfo'), ...saved })
}

/** Refreshes the user record from the server. Returns the stored record if the server refuses. */
export async function getProfile() {
  // The token is read from storage, because that is where the request takes it from.
  const { token } = getData('userInfo')
  const savedBefore = timesSaved
  // The customer may sign out, or another sign in, while the request is under way.
  const isSamePerson = () => getData('userInfo').token === token
  const reply = await post('/customer/getMyProfile', {}, { repeats: true, shape: quiet(maybe()) })
  const isOutdated = !isSamePerson() || timesSaved !== savedBefore
  if (reply.status !== 1 || isOutdated) return getData('userInfo')
  const user = { ...getData('userInfo'), ...reply.data } as UserInfo
  if (isOne(reply.data?.isr_token)) return renewToken(user, isSamePerson)
  setUser(user)
  return user
}

/** Stores a new token and quits the app, so that the next start uses it. */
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
