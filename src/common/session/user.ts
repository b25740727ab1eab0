import { watch } from 'vue'
import { onLoginExpired } from '@/api/reports'
import { restart } from '@/platform/stack/history'
import { screens } from '@/platform/stack/stack'
import { onOtherTab } from '@/platform/storage'
import { useStore } from '@/store'
import type { UserInfo } from '@/store/types'
import { socket } from '../chat/socket'
import { confirm } from '../fun/messages'
import { rgoto } from '../fun/navigation'
import { goLogin } from './login'
import { forgetPerson, hidePerson, keepRecordsOf, passTab } from './personal'

// Another tab of the browser may change the user too.
watch(
  () => Number(useStore().userInfo.uid),
  () => socket.forget(),
  { flush: 'sync' },
)

/** Stores the user record, and resets the personal data when the user changes. */
export function setUser(user: Partial<UserInfo>) {
  if (!user.login) socket.forget()
  if (user.login) keepRecordsOf(user.uid)
  useStore().setUserInfo(user)
}

const signedOut = { login: false, token: '' }

onLoginExpired(() => {
  // A visitor, whose login can't have run out, comes back to the screen that wants one, and a customer
  // to the form that they have opened. Otherwise the app begins anew.
  const comesBack = !useStore().userInfo.login || screens.value.some(({ forms }) => forms)
  setUser(signedOut)
  goLogin({ api_status: -1, type: comesBack ? 'goBack' : undefined })
})

/**
 * Another tab of the browser may sign the customer out, or somebody else in. Then this one begins anew, and
 * nothing more is typed or sent here in the meantime: it would be the newcomer's.
 */
export const followOtherCustomers = () =>
  onOtherTab('userInfo', () => {
    if (passTab()) return
    document.documentElement.inert = true
    window.stop()
    restart('').then(() => location.reload())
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
