import { onUnmounted, ref, watch, watchEffect, type Ref } from 'vue'
import { useScreen, useShown } from '@/platform/stack/hooks'
import { useStore } from '@/store'
import { give, peek, take, type HandOvers } from '../hand-over'

/** Who has the stored value: a screen may lie over another one of its kind. */
const owners = new Map<keyof HandOvers, Ref<boolean>>()

/**
 * State that outlasts a reload of its screen and ends when the screen closes, or before that with
 * `forget`. It begins as `fresh`, which is made from what the opener handed over and is therefore
 * missing after a reload.
 */
export function useKept<K extends keyof HandOvers>(
  key: K,
  fresh: HandOvers[K] | undefined,
  blank: HandOvers[K],
) {
  const state = ref(fresh ?? peek(key) ?? blank) as Ref<HandOvers[K]>
  const isOwner = ref(false)
  function claim() {
    if (isOwner.value) return
    const former = owners.get(key)
    if (former) former.value = false
    owners.set(key, isOwner)
    isOwner.value = true
  }
  claim()
  useScreen().keepsEntries = true
  watchEffect(() => isOwner.value && give(key, state.value))

  const shown = useShown()
  watch(shown, now => now && claim())

  const store = useStore()
  /** The customer has gone to log in. If the login had run out, that closes all screens in the end. */
  let isAway = false
  watch(shown, now => (isAway = !now && !store.userInfo.login), { flush: 'post' })
  const forget = () => isOwner.value && take(key)
  onUnmounted(() => (!isAway || !store.userInfo.login) && forget())
  return Object.assign(state, { forget })
}

/**
 * What the customer enters into a form, which outlasts a reload. `of` tells forms of one kind apart: a
 * phone may have ended the app in the middle of another one.
 */
export function useEntries<K extends keyof HandOvers>(key: K, fresh: HandOvers[K]) {
  const isKept = Object(peek(key)).of === Object(fresh).of
  return useKept(key, isKept ? undefined : fresh, fresh)
}
