import { getData } from '@/platform/storage'
import { isOne } from '../values'

export function mixinHasLogin() {
  const { login, token } = getData('userInfo')
  return isOne(login) && Boolean(token)
}

/** The stricter test: the server has also given the customer a number. */
export const has_login = () => mixinHasLogin() && Number(getData('userInfo').uid) > 0
