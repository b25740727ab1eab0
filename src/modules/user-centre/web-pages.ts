import { getData, openUrl } from '@/common/fun'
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

const signUp = (link = '') => `${link}&token=${encodeURIComponent(token())}`

function timetable() {
  const query = new URLSearchParams({
    mark: getData('auth_id'),
    zone_id: String(useStore().zone_id),
    token: token(),
    is_test: String(systemService.IS_BETA !== 0),
    t: String(Date.now()),
  })
  return `${systemService.timetableHost}/data/h5/timetable?${query}`
}

const pages = {
  'rider-enter': [() => signUp(useStore().settings.enter_rider_link), '入驻'],
  'business-enter': [() => signUp(useStore().settings.enter_business_link), '入驻'],
  timetable: [timetable, '课程表'],
} as const

export type WebPage = keyof typeof pages

export const isWebPage = (target: string): target is WebPage => Object.hasOwn(pages, target)

/** Opens a web page that is told who is looking. */
export function openWebPage(name: WebPage) {
  const [address, title] = pages[name]
  openUrl(address(), title)
}
