import { useStore } from '@/store'
import { isOne } from '../values'

export function mixinHasLogin() {
  const { login, token } = useStore().userInfo
  return isOne(login) && Boolean(token)
}

/** The stricter test: the server has also given the customer a number. */
export const has_login = () => mixinHasLogin() && Number(useStore().userInfo.uid) > 0
