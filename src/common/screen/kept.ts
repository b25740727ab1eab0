import { computed, onUnmounted, ref, shallowReactive, watch, watchEffect, type Ref } from 'vue'
import { useScreen, useShown } from '@/platform/stack/hooks'
import { below } from '@/platform/stack/stack'
import { useStore } from '@/store'
import { give, peek, take, type HandOvers } from '../hand-over'

/** Who keeps a value: a screen may lie over another one of its kind. The last one has it stored. */
const keepers = shallowReactive(new Map<keyof HandOvers, readonly Ref[]>())

/** Whether the screen that opens may have been reloaded. Nothing lies below it then. */
export const isReloaded = () => !below()

/** Removes a value. Forms that are still open don't store theirs again until they are seen. */
export function dropKept(key: keyof HandOvers) {
  take(key)
  keepers.delete(key)
}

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
  const others = () => (keepers.get(key) ?? []).filter(other => other !== state)
  const claim = () => keepers.set(key, [...others(), state])
  const isOwner = computed(() => keepers.get(key)?.at(-1) === state)
  claim()
  useScreen().keepsEntries = true
  watchEffect(() => isOwner.value && give(key, state.value))

  const shown = useShown()
  watch(shown, now => now && claim())

  const store = useStore()
  /** The customer has gone to log in. If the login had run out, that closes all screens in the end. */
  let isAway = false
  watch(shown, now => (isAway = !now && !store.userInfo.login), { flush: 'post' })
  onUnmounted(() => {
    if (isOwner.value && (!isAway || !store.userInfo.login)) take(key)
    keepers.set(key, others())
  })

  /** What a screen below has kept is not stored again until that is seen. */
  function forget() {
    if (!isOwner.value) return
    take(key)
    keepers.set(key, [state])
  }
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
