import { rgoto } from '@/common/fun'
import { useLeave, useQuery } from '@/common/screen'
import { ownerOfScreens } from '@/common/session'
import { code, same } from '@/common/values'
import { home } from '@/platform/stack/routes'

/**
 * Where a login leads: back to the screen that asked for it. After a login that had run out, or when
 * somebody else has signed in, the screens below may show what is no longer the customer's.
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
