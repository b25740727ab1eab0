import { onUnmounted, ref, watch, watchEffect, type Ref } from 'vue'
import { useShown } from '@/platform/stack/hooks'
import { useStore } from '@/store'
import { give, peek, take, type HandOvers } from '../hand-over'

/**
 * State that outlasts a reload of its screen and ends when the screen closes. It begins as `fresh`,
 * which is made from what the opener handed over and is therefore missing after a reload.
 */
export function useKept<K extends keyof HandOvers>(
  key: K,
  fresh: HandOvers[K] | undefined,
  blank: HandOvers[K],
) {
  const state = ref(fresh ?? peek(key) ?? blank) as Ref<HandOvers[K]>
  watchEffect(() => give(key, state.value))

  const store = useStore()
  /** The customer has gone to log in. If the login had run out, that closes all screens in the end. */
  let isAway = false
  watch(useShown(), shown => (isAway = !shown && !store.userInfo.login), { flush: 'post' })
  onUnmounted(() => {
    if (!isAway || !store.userInfo.login) take(key)
  })
  return state
}
