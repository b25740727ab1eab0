// OLD: goes as soon as nobody uses it any more.
import {
  computed,
  getCurrentScope,
  onUnmounted,
  ref,
  shallowReactive,
  toValue,
  watch,
  watchEffect,
  type MaybeRefOrGetter,
  type Ref,
} from 'vue'
import { useShown } from '@/platform/stack/hooks'
import { below } from '@/platform/stack/stack'
import { give, peek, take, type HandOvers } from '../hand-over'
import { onLeft, useOpenForm, type Entry, type EntryKey } from './entered'

/** Who keeps a value: a screen may lie over another one of its kind. The last one has it stored. */
const keepers = shallowReactive(new Map<keyof HandOvers, readonly Ref[]>())

/** Whether the screen that opens may have been reloaded. Nothing lies below it then. */
export const isReloaded = () => !below()

/** What open forms of each kind have yet to send. */
const unsent = new Map<keyof HandOvers, Set<() => void>>()

/** Removes a value. Forms that are still open don't store theirs again until they are seen. */
export function dropKept(key: keyof HandOvers) {
  take(key)
  keepers.delete(key)
  unsent.get(key)?.forEach(stop => stop())
}

/** Returns a check for whether a value differs from what it is now. */
function differsFrom(blank: unknown) {
  const text = JSON.stringify(blank)
  return (value: unknown) => JSON.stringify(value) !== text
}

/**
 * State that outlasts a reload of its screen and ends when the screen closes, or before that with
 * `forget`. It begins as `given`, what the opener has handed over, which is missing after a reload. `of`
 * tells states of one kind apart: a phone may have ended the app in the middle of another one.
 */
export function useKept<K extends keyof HandOvers>(
  key: K,
  blank: HandOvers[K],
  given?: HandOvers[K],
) {
  const before = peek(key)
  const isSame = Object(before).of === Object(blank).of
  const state = ref(given ?? (isSame ? before : undefined) ?? blank) as Ref<HandOvers[K]>
  const others = () => (keepers.get(key) ?? []).filter(other => other !== state)
  const claim = () => keepers.set(key, [...others(), state])
  const isOwner = computed(() => keepers.get(key)?.at(-1) === state)
  claim()
  const isTouched = differsFrom(given ?? blank)
  useOpenForm(() => isTouched(state.value))
  watchEffect(() => isOwner.value && give(key, state.value))
  watch(useShown(), now => now && claim())
  onLeft(() => isOwner.value && take(key))
  onUnmounted(() => keepers.set(key, others()))

  /** What a screen below has kept is not stored again until that is seen. */
  function forget() {
    if (!isOwner.value) return
    take(key)
    keepers.set(key, [state])
  }
  return Object.assign(state, { forget })
}

const entriesOf = <K extends EntryKey>(key: K) => (peek(key) ?? {}) as Record<string, Entry<K>>

/** Removes what was entered for something that is over. */
export function forgetEntry(key: EntryKey, of: string) {
  const { [of]: _over, ...others } = entriesOf(key)
  give(key, others as HandOvers[typeof key])
}

/**
 * What the customer enters, by what it is for. It outlives the screen: whoever comes back to the form, by
 * any road or after a reload, finds it there, until it is sent. `of` may change while the form is open,
 * and is missing while there is nothing that it could be for.
 */
export function useEntry<K extends EntryKey>(
  key: K,
  of: MaybeRefOrGetter<string | undefined>,
  isTouched?: () => boolean,
) {
  useOpenForm(isTouched)
  const scope = getCurrentScope()!
  const stops: (() => void)[] = []
  const stop = () => stops.splice(0).forEach(end => end())
  const open = unsent.get(key) ?? new Set()
  unsent.set(key, open.add(stop))
  onUnmounted(() => open.delete(stop))
  return {
    before: entriesOf(key)[toValue(of) ?? ''] as Entry<K> | undefined,
    /** From now on, each change of what it reads is stored. */
    keep(read: () => Entry<K>) {
      const store = () => {
        const now = toValue(of)
        if (now !== undefined) give(key, { ...entriesOf(key), [now]: read() } as HandOvers[K])
      }
      stops.push(scope.run(() => watchEffect(store))!)
    },
    forget() {
      stop()
      forgetEntry(key, toValue(of) ?? '')
    },
  }
}

/** The same as the fields of a form. After `forget`, what is entered next is kept again. */
export function useForm<K extends EntryKey>(key: K, blank: Entry<K>, of = '') {
  const isTouched = differsFrom(blank)
  const { before, keep } = useEntry(key, of, () => isTouched(fields.value))
  const fields = ref(before ?? blank) as Ref<Entry<K>>
  keep(() => fields.value)
  return Object.assign(fields, { forget: () => forgetEntry(key, of) })
}
