import { rgoto } from '@/common/fun'
import { useLeave, useQuery } from '@/common/screen'
import { ownerOfScreens } from '@/common/session'
import { code, same } from '@/common/values'
import { home } from '@/platform/stack/routes'

/**
 * After a login, returns to the screen that asked for it. If the session had expired or the account
 * has changed, it restarts at the home screen, because the screens below may show another user's
 * data.
 */
export function useReturn() {
  const { type, api_status } = useQuery<
    '/pagesLogin/login/login' | '/pagesLogin/mobile-login/mobile-login'
  >()
  const leave = useLeave()
  const former = ownerOfScreens()

  return (steps = 1) => {
    const hadRunOut = code(api_status) === -1 && type !== 'goBack'
    const isOther = former && !same(former, ownerOfScreens())
    if (hadRunOut || isOther) rgoto(home)
    else leave(steps)
  }
}
