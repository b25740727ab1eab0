import { rtoken } from '@/api/api-list'
import { ask } from '@/api/service'
import { quiet } from '@/api/reading'
import { profile } from '@/api/shapes'
import { quit } from '@/platform/device/app'
import { getData, removeData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { UserInfo } from '@/store/types'
import { isOne, same } from '../values'
import { setUser } from './user'

declare module '@/api/replies' {
  interface Replies {
    '/customer/getMyProfile': Partial<UserInfo> | null
    '/rtoken/rtoken': { token?: string } | null
  }
}

/** How often the customer has saved their profile since the app started. */
let timesSaved = 0

/** Takes over what the customer has just saved, so that every screen goes on from there. */
export function changeProfile(saved: Partial<UserInfo>) {
  timesSaved++
  setUser({ ...useStore().userInfo, ...saved })
}

/** Refreshes the user record from the server. Returns the stored record if the server refuses. */
export async function getProfile() {
  const store = useStore()
  const { token } = store.userInfo
  const savedBefore = timesSaved
  const toldBefore = getData('orderZone')
  // The customer may sign out, or another sign in, while the request is under way.
  const isSamePerson = () => store.userInfo.token === token
  const reply = await ask('/customer/getMyProfile', {}, { repeats: true, shape: quiet(profile) })
  const isOutdated = !isSamePerson() || timesSaved !== savedBefore
  if (reply.status !== 1 || isOutdated) return store.userInfo
  const user = { ...store.userInfo, ...reply.data }
  // The server may have been told that one for an order from elsewhere. The customer was not there.
  const orderZone = getData('orderZone')
  if (orderZone && same(user.zone_id, orderZone)) user.zone_id = store.knownZone.zone_id
  else if (same(toldBefore, orderZone)) removeData('orderZone')
  if (isOne(reply.data?.isr_token)) return renewToken(user, isSamePerson)
  setUser(user)
  return user
}

/** Stores a new token and quits the app, so that the next start uses it. */
async function renewToken(user: Partial<UserInfo>, isSamePerson: () => boolean) {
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
