import { systemService } from '@/settings'
import { dial } from '@/platform/device/phone'
import { give } from '../hand-over'
import { outsideUrl, route } from '../route'
import { alert } from './messages'
import { goto } from './navigation'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The page that the web screen is to show next. */
    openUrl: string
  }
}

/** Shows a web page inside the app. */
export function openUrl(url: string, title?: string | null) {
  give('openUrl', url)
  goto(route('/pagesCommon/web', { title: title ?? '' }))
}

export function makePhoneCall(number: string | number = '') {
  if (number) dial(String(number))
  else alert('无效的电话号码')
}

/** Follows a link that the operator has set. The order of the checks matters: the first match wins. */
export function urlAnalysis(link?: string | null, title?: string | null) {
  if (!link) return false
  const starts = (text: string) => link.slice(0, text.length).toLowerCase() === text
  const article = systemService.officialArticlePrefix

  if (article && link.includes(article)) {
    openUrl(link, title)
    return true
  }
  if (link.includes('tel:')) {
    makePhoneCall(link.split('tel:')[1])
    return true
  }
  if (starts('http')) {
    openUrl(link, title)
    return true
  }
  // The operator switches a link off with a minus sign.
  if (starts('-http')) return false
  // Links to other mini-programs work only inside the messenger.
  if (starts('appid')) return link.split('appid:').length === 2
  if (link.includes('#小程序:')) return false
  if (link.includes('://')) {
    openUrl(link, title)
    return true
  }
  if (link.includes('page:/')) {
    const parts = link.split('page:')
    if (parts.length === 2) goto(outsideUrl(parts[1]))
    return true
  }
  return false
}
