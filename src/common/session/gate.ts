import { asNow, SignedOut, unasked } from '@/api/service'
import { showModal } from '@/platform/dialog/dialog'
import { useStore } from '@/store'
import { goLogin } from './login'

export interface GateOptions {
  /** Set to false to check the login without offering to log in. */
  ask?: boolean
  showCancel?: boolean
  content?: string
  /** What the login screen does when it is done. */
  loginType?: string
  /** Runs if they decline, on a screen that has nothing for visitors. */
  declined?: () => unknown
}

type Outcome = boolean | 'goLogin'

/** The question that is open. What a screen loads at once asks it only once. */
let asked: Promise<Outcome> | undefined

/** Returns whether the customer is signed in, or "goLogin" if they agreed to open the login screen. */
export async function loginGate(options: GateOptions = {}): Promise<Outcome> {
  if (useStore().userInfo.login) return true
  // Nobody is taken from what they do for something that they haven't asked for.
  if (options.ask === false || asNow() === unasked) return false
  return (asked ??= offerLogin(options).finally(() => (asked = undefined)))
}

async function offerLogin({
  showCancel = true,
  content = '当前未登录，请点击登录',
  loginType = '',
  declined,
}: GateOptions): Promise<Outcome> {
  const { confirm } = await showModal({
    title: '温馨提示',
    content,
    showCancel,
    confirmText: '登录',
  })
  if (confirm) await goLogin({ type: loginType })
  else declined?.()
  return confirm && 'goLogin'
}

/**
 * Call this before anything that needs a login. Returns true if the customer is signed in and false
 * if they decline to log in. If they go to the login screen, it throws `SignedOut`.
 */
export async function userIsLogin(options?: GateOptions) {
  const result = await loginGate(options)
  if (result === 'goLogin') throw new SignedOut(result)
  return result
}
