import { ask, type PostOptions } from '@/api/service'
import { maybe, quiet, rows } from '@/api/reading'
import { getData, saveData } from '@/platform/storage'
import { home, type Path } from '@/platform/stack/routes'
import { top } from '@/platform/stack/stack'
import { useStore } from '@/store'
import type { TabBarItem } from '@/store/types'
import { handleOssImage } from '../fun/images'
import { firstTab, rgoto, wgoto } from '../fun/navigation'
import { latest } from '../loading/latest'

declare module '@/api/replies' {
  interface Replies {
    '/agency/getDiyNav': { config?: TabBarItem[] | null } | null
    '/customer2/getDiyNavA': Replies['/agency/getDiyNav']
  }
}

declare module '@/platform/storage' {
  interface Stored {
    /** True from launch until the tabs have first been shown on the home. */
    isOnLaunch: boolean
    /** Set when the current tab must stay open as the list loads, as after a shared link. */
    isShare: boolean
  }
}

interface Tab {
  router?: Path
  icon?: string
}

const tabs: Record<string, Tab | undefined> = {
  wm: { router: '/pages/index/index', icon: 'wm' },
  run: { router: '/pages/tabbar/rider-index', icon: 'run' },
  convenience: { router: '/pages/tabbar/social-index', icon: 'bianmin' },
  campus: { router: '/pages/tabbar/campus-index', icon: 'school' },
  valet: { router: '/pages/tabbar/drive-index', icon: 'drive' },
  club: { router: '/pagesClub/club-index' },
  user: { router: '/pages/tabbar/user-index', icon: 'me' },
}

const clubLink: Tab = { router: '/pagesClub/club-index', icon: 'diy' }
const otherLink: Tab = { icon: 'diy' }

function describe({ field_name, url }: TabBarItem): Tab {
  if (!field_name?.includes('diypage')) return tabs[field_name] ?? {}
  return url?.includes('club-index') ? clubLink : otherLink
}

const icon = (name: string | undefined) => name && handleOssImage(`/fixed/buyer/tabbar/${name}.png`)

function complete(item: TabBarItem): TabBarItem {
  const tab = describe(item)
  return {
    ...item,
    router: tab.router,
    active: false,
    defaultLogo: icon(tab.icon),
    activeLogo: icon(tab.icon && tab.icon + '-active'),
  }
}

/** The operator's tabs, of which there may be none. Returns undefined if the request fails. */
export async function askForTabs(options?: PostOptions): Promise<TabBarItem[] | undefined> {
  const { isAudit } = useStore()
  const path = isAudit ? '/customer2/getDiyNavA' : '/agency/getDiyNav'
  const shape = quiet(maybe({ config: rows }))
  const fields = { isAudit: isAudit ? 1 : 0, isApp: 1 }
  const reply = await ask(path, fields, { ...options, shape }).catch(() => undefined)
  return reply?.status === 1 ? (reply.data?.config ?? []) : undefined
}

const begin = latest()

/** Loads the operator's tabs. The mode "userIndex" only finds out which services have one. */
export async function getDiyNav(
  mode?: 'userIndex',
  asked = askForTabs({ repeats: mode === 'userIndex' }),
) {
  const store = useStore()
  const showsTabs = mode !== 'userIndex'
  if (showsTabs) {
    store.setIndexSkeletonShow(true)
    setTimeout(() => store.setIndexSkeletonShow(false), 5000)
  }
  const isNewest = begin()
  // If the request fails at start-up, the tabs of the last run are used.
  const last = showsTabs && store.tabbarList.length ? store.tabbarList : undefined
  const tabs = (await asked) ?? last
  // The customer may have moved to another zone, whose services are known already.
  const isLate = !showsTabs && !isNewest()
  if (tabs && !isLate) {
    store.setTabNames(tabs.map(({ field_name }) => field_name))
    if (showsTabs) showTabs(tabs.map(complete))
  }
  if (showsTabs) store.setIndexSkeletonShow(false)
}

function showTabs(list: TabBarItem[]) {
  const store = useStore()
  store.setTabbarList(list)
  const isFirstTime = getData('isOnLaunch')
  saveData('isOnLaunch', false)

  const current = top.value?.route.path
  const tabAt = (path?: string) => list.find(({ router }) => router === path)
  const target = firstTab()
  // Whoever has opened something over the tabs meanwhile is not taken away from it.
  const stays = !top.value?.route.isTab || getData('isShare')
  const leaves = !stays && (!tabAt(current) || (isFirstTime && current === home))
  const shown = (!leaves && tabAt(current)) || tabAt(target)
  store.setTopNavbar(shown?.title ?? '')
  if (leaves && target !== current && !wgoto(target)) rgoto(target)
}
