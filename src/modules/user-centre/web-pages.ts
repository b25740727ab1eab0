/*
 * Opens the web pages for applications and the timetable, with the customer's token in the query
 * to tell the page who is looking. The store is read at the moment of opening, so a later sign-in
 * or zone change is respected.
 */
import { getData, openUrl } from '@/common/fun'
import { runMode } from '@/platform/run-mode'
import { systemService } from '@/settings'
import { useStore } from '@/store'

declare module '@/store/types' {
  interface Settings {
    /** Where runners and shops apply. Both end in a query, to which the token is added. */
    enter_rider_link?: string
    enter_business_link?: string
  }
}

const token = () => useStore().userInfo.token ?? ''

const signUp = (link = '', title = '入驻') =>
  openUrl(`${link}&token=${encodeURIComponent(token())}`, title)

export const openRiderEnter = (title?: string) =>
  signUp(useStore().settings.enter_rider_link, title)
export const openBusinessEnter = () => signUp(useStore().settings.enter_business_link)

export function openTimetable() {
  // URLSearchParams escapes the values itself, so the token goes in raw. Encoding it beforehand
  // would escape it twice.
  const query = new URLSearchParams({
    mark: getData('auth_id'),
    zone_id: String(useStore().zone_id),
    token: token(),
    is_test: String(runMode.IS_BETA !== 0),
    t: String(Date.now()),
  })
  openUrl(`${systemService.timetableHost}/data/h5/timetable?${query}`, '课程表')
}
