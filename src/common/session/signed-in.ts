import { useStore } from '@/store'
import { isOne } from '../values'

export function mixinHasLogin() {
  const { login, token } = useStore().userInfo
  return isOne(login) && Boolean(token)
}

/** Stricter than `mixinHasLogin`: the user must also have a uid. */
export const has_login = () => mixinHasLogin() && Number(useStore().userInfo.uid) > 0
