import { onShow } from '@/platform/stack/hooks'
import { useStore } from '@/store'

/** Runs when the customer comes back to the screen with another login than before. */
export function onSignedIn(run: () => unknown) {
  const store = useStore()
  let { token } = store.userInfo
  onShow(() => {
    const { login, token: now } = store.userInfo
    if (!login || now === token) return
    token = now
    run()
  })
}
