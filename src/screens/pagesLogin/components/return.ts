import { rgoto } from '@/common/fun'
import { useLeave, useQuery, useWays } from '@/common/screen'
import { ownerOfScreens } from '@/common/session'
import { code, same } from '@/common/values'
import { home } from '@/platform/stack/routes'
import { useStore } from '@/store'

/**
 * After a login, returns to the screen that asked for it. If the session had expired, or the login has
 * led to another zone, the app restarts at the home. So it does after a change of the account, wherever
 * the customer is by then, because the screens below may show another user's data.
 */
export function useReturn() {
  const { type, api_status } = useQuery<
    '/pagesLogin/login/login' | '/pagesLogin/mobile-login/mobile-login'
  >()
  const leave = useLeave()
  const ways = useWays()
  const former = ownerOfScreens()
  const { zone_id } = useStore()

  return (steps = 1) => {
    const hadRunOut = code(api_status) === -1 && type !== 'goBack'
    const isOther = former && !same(former, ownerOfScreens())
    const hasMoved = !same(zone_id, useStore().zone_id)
    if (isOther) rgoto(home)
    else if (hadRunOut || hasMoved) ways.rgoto(home)
    else leave(steps)
  }
}
