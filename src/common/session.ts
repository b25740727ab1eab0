import { apiZoneChange, rtoken } from '@/api/api-list'
import { onLoginExpired, post, StepEnded } from '@/api/service'
import type { Fields } from '@/api/signJiami'
import { quit } from '@/platform/device/app'
import { hideLoading, showLoading, showModal, showToast } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { messenger, type MessengerError } from '@/platform/messenger'
import { getData, removeData, saveData } from '@/platform/storage'
import { push } from '@/platform/stack/stack'
import { vedarava } from '@/platform/vedarava'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import type { UserInfo } from '@/store/types'
import { confirm } from './fun/messages'
import { wgoto } from './fun/navigation'
import { goLogin } from './login'
import { getSettings } from './records'
import { route } from './route'
import { socket } from './socket'
import { isOne, same } from './values'

declare module '@/platform/events' {
  interface AppEvents {
    /** Somebody has signed in: the shop screens load anew. */
    refreshShop: void
  }
}

/** The one place that writes the customer's record: storage, store and what hangs on the person. */
export function setUser(user: Partial<UserInfo>) {
  if (!user.login || !same(user.uid, useStore().userInfo.uid)) socket.forget()
  saveData('userInfo', user as UserInfo)
  useStore().setUserInfo(user)
}

const signedOut = { login: false, token: '' }

onLoginExpired(() => {
  setUser(signedOut)
  goLogin({ api_status: -1 })
})

export const signOut = () => setUser({ uid: 0, ...signedOut })

export function exitlogin() {
  confirm('确定要退出登录吗?', result => {
    if (!result.confirm) return
    signOut()
    wgoto('/pages/tabbar/user-index')
  })
}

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
  if (getData('userInfo').login) return true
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
export async function commonAuthLogin() {
  showLoading('登录中...', true)
  const authResult = await messenger.login().catch(async (error: MessengerError) => {
    hideLoading()
    if (error.code === '-8') showToast('客户端未安装，请安装微信后再试')
    else {
      const content = '登录失败，错误码' + JSON.stringify(error)
      await showModal({ title: '提示', content, showCancel: false })
    }
    throw new StepEnded(error)
  })
  hideLoading()
  return loginApp({ json: JSON.stringify({ authResult }) })
}

export async function loginApp(fields: Fields) {
  const reply = await post<UserInfo>('/login/app', fields)
  if (reply.status !== 1) return undefined
  hideLoading()
  await enterAs(reply.data)
  if (belongsToZone()) useStore().setZoneInfo(useStore().zoneInfo)
  events.emit('refreshShop')
  return true
}

/** Signs in with the mini-program's login; a phone may have to be bound first. */
export async function loginMini(fields: Fields, type: string) {
  const reply = await post<UserInfo>('/login/mini', fields)
  if (reply.status !== 1) return false
  hideLoading()
  const { token: _token, ...user } = reply.data
  if (!systemService.IS_BETA) vedarava.log(`UID-${user.uid}登录返回数据`, { ...reply, data: user })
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
    saveData('isShare', true)
    useStore().setZoneInfo(useStore().zoneInfo)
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

async function enterAs(user: UserInfo) {
  setUser({ ...user, login: true })
  socket.init()
  await getSettings()
}

/** The customer's record, fresh from the server where it gives one. */
export async function getProfile() {
  const before = getData('userInfo')
  const reply = await post<UserInfo>('/customer/getMyProfile')
  // Meanwhile somebody else may have signed in.
  const isSamePerson = getData('userInfo').token === before.token
  if (reply.status !== 1 || !isSamePerson) return getData('userInfo')
  const user = { ...getData('userInfo'), ...reply.data } as UserInfo
  if (isOne(reply.data.isr_token)) return renewToken(user)
  setUser(user)
  return user
}

/** The new token holds from the next start on. */
async function renewToken(user: UserInfo) {
  saveData('changeToken', true)
  const reply = await rtoken<{ token: string }>().catch(() => null)
  if (reply?.status !== 1) {
    removeData('changeToken')
    return user
  }
  setUser({ ...user, token: reply.data.token })
  quit()
  return user
}
