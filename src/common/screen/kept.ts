import { onUnmounted, ref, watchEffect, type Ref } from 'vue'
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
  onUnmounted(() => take(key))
  return state
}
