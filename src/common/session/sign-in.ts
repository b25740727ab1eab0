import { apiZoneChange } from '@/api/api-list'
import { post, StepEnded } from '@/api/service'
import { profile } from '@/api/shapes'
import type { Fields } from '@/api/signJiami'
import { busy, hideLoading, showModal, showToast } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { messenger, notInstalled, type MessengerError } from '@/platform/messenger'
import { runMode } from '@/platform/run-mode'
import { push } from '@/platform/stack/stack'
import { getData } from '@/platform/storage'
import { vedarava } from '@/platform/vedarava'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import type { UserInfo, ZoneListItem } from '@/store/types'
import { socket } from '../chat/socket'
import { unlessEnded } from '../loading/reply'
import { renewSettings } from '../records'
import { route } from '../route'
import { isOne, same } from '../values'
import { switchZone } from '../zone'
import { setUser } from './user'

declare module '@/api/replies' {
  interface Replies {
    '/login/app': UserInfo | null
    '/login/mini': UserInfo | null
    '/login/account': UserInfo
    '/login/mini_mobile': { relate_code?: string; msg: string } | null
    '/customer2/smsLogin': { msg?: string } | null
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** A customer has signed in, so the shop screens must reload. */
    refreshShop: void
  }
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
  if (error.code === '-8') showToast(notInstalled)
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
  const reply = await post('/login/app', fields, { shape: profile })
  if (reply.status !== 1 || !hasToken(reply.data)) return undefined
  await enterAs(reply.data)
  return true
}

/** Signs in with the mini-program's login; a phone may have to be bound first. */
export async function loginMini(fields: Fields, type: string) {
  const reply = await post('/login/mini', fields, { shape: profile })
  if (reply.status !== 1 || !hasToken(reply.data)) return false
  hideLoading()
  if (!runMode.IS_BETA) vedarava.log(`UID-${reply.data.uid}登录返回数据`, reply)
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
  if (!staysHome()) await apiZoneChange()
  return true
}

const mustBindPhone = (user: UserInfo) =>
  isOne(useStore().settings.open_bind_user_phone) &&
  !isOne(user.mobile_verify) &&
  !useStore().isAudit &&
  !systemService.phoneBindExemptAppIds.includes(getData('appId'))

/** Some operators keep customers in their home zone, wherever they were as visitors. */
const staysHome = () => isOne(useStore().settings.open_zone_visit_apply)

/** However customers log in, this is how they come in. */
async function enterAs(user: Partial<UserInfo>, home?: ZoneListItem) {
  setUser({ ...user, login: true })
  socket.init()
  // The customer is signed in by now, so failing to load the settings must not fail the login.
  await renewSettings().catch(() => {})
  const zone = home ?? (staysHome() && user.zone_id ? user : undefined)
  if (zone) await switchZone(zone).catch(unlessEnded)
  events.emit('refreshShop')
  events.emit('refreshIndexCoupon')
}

/** Signs in the user of a login with name and password, which leads to their home zone. */
export const loginAccount = (user: UserInfo) =>
  enterAs(
    user,
    useStore().zoneList.find(({ zone_id }) => same(zone_id, user.zone_id)),
  )

/** Completes a login that was waiting for a phone number to be bound, or leaves it signed out. */
export async function setPhoneBound(bound: boolean) {
  const user = useStore().userInfo
  if (bound) await enterAs(user)
  else setUser({ ...user, login: false })
}
