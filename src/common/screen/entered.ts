import { computed, onUnmounted, ref, shallowRef, watch, type Ref } from 'vue'
import { fitted } from '@/platform/shape'
import { useScreen, useShown } from '@/platform/stack/hooks'
import { useStore } from '@/store'
import { give, peek, take, type HandOvers } from '../hand-over'

/**
 * Makes the screen known as one with a form, to which a login that has run out leads back. Where the form
 * appears only once its record has loaded, the screen says so itself.
 */
export function useOpenForm() {
  const screen = useScreen()
  screen.forms++
  onUnmounted(() => screen.forms--)
}

/** Runs when the customer leaves the screen for good. */
function onLeft(run: () => unknown) {
  const store = useStore()
  /** The customer has gone to log in. If the login had run out, that closes all screens in the end. */
  let isAway = false
  watch(useShown(), now => (isAway = !now && !store.userInfo.login), { flush: 'post' })
  onUnmounted(() => (isAway && store.userInfo.login) || run())
}

/** The hand-overs that hold a value for each thing that a form can be about. */
type EntryKey = {
  [K in keyof HandOvers]: string extends keyof HandOvers[K] ? K : never
}[keyof HandOvers]

export type Entry<K extends EntryKey> =
  HandOvers[K] extends Record<string, infer Value> ? Value : never

/** What has been entered, as the form that holds it can be handed to others. */
export interface Entered {
  /** Tells it from all else that customers enter. */
  name: string
  value?: unknown
  /** It is sent, or given up: all forms for it are empty again. */
  forget: () => void
}

/** What the forms for one thing share. An answer may come after the form that has sent it was closed. */
interface Shared {
  key: EntryKey
  state: Ref<unknown>
  forget: () => void
  /** Stores it, if anything was entered. */
  keep: () => void
  forms: number
}

const known = new Map<string, Shared>()

const nameOf = (key: keyof HandOvers, of: string) => `${key}:${of}`

const entriesOf = <K extends EntryKey>(key: K) => (peek(key) ?? {}) as Record<string, Entry<K>>

/** Without a value, nothing stays stored. */
function store<K extends EntryKey>(key: K, of: string, value?: Entry<K>) {
  const { [of]: _former, ...others } = entriesOf(key)
  const entries = value === undefined ? others : { ...others, [of]: value }
  if (Object.keys(entries).length) give(key, entries as HandOvers[K])
  else take(key)
}

/** Forgets what was entered for something that is over, whether its form is open or not. */
export function forgetEntered(key: EntryKey, of: string) {
  store(key, of)
  known.get(nameOf(key, of))?.forget()
}

/** The names of what open forms hold. */
export const openForms = () => [...known].filter(([, { forms }]) => forms).map(([name]) => name)

/** Forgets all that was entered under a key, except under these names. */
export function dropEntered(key: keyof HandOvers, except: string[] = []) {
  const kept = Object.entries(peek(key) ?? {}).filter(([of]) => except.includes(nameOf(key, of)))
  if (kept.length) give(key, Object.fromEntries(kept) as never)
  else take(key)
  for (const [name, shared] of known)
    if (shared.key === key && !except.includes(name)) shared.forget()
}

function begin<K extends EntryKey>(key: K, blank: Entry<K>, of: string): Shared {
  const name = nameOf(key, of)
  const former = known.get(name)
  if (former?.forms) return former
  const state = former?.state ?? ref()
  const empty = JSON.stringify(blank)
  state.value = fitted(entriesOf(key)[of], JSON.parse(empty))
  const isTouched = () => JSON.stringify(state.value) !== empty
  const shared = {
    key,
    state,
    forget() {
      store(key, of)
      state.value = JSON.parse(empty)
    },
    keep: () => store(key, of, isTouched() ? (state.value as Entry<K>) : undefined),
    forms: 0,
  }
  known.set(name, shared)
  return shared
}

/** What was entered for a thing, for a screen that has no form for it. Whoever changes it must `keep` it. */
export function enteredFor<K extends EntryKey>(key: K, blank: Entry<K>, of: string) {
  const { state, keep } = begin(key, blank, of)
  return { state: state as Ref<Entry<K>>, keep }
}

/**
 * What the customer enters in a form. `of` names what it is for: all forms for the same thing share it, and
 * it is there by whatever road the customer comes back, also after a reload, until it is sent. A correction
 * of something that is saved elsewhere lasts until its form is closed, or it would be taken for the saved
 * one.
 */
export function useEntered<K extends EntryKey>(
  key: K,
  blank: Entry<K>,
  { of = '', until = 'sent' }: { of?: string; until?: 'sent' | 'closed' } = {},
) {
  const name = nameOf(key, of)
  const shared = begin(key, blank, of)
  shared.forms++
  onUnmounted(() => shared.forms--)
  if (until === 'closed') onLeft(() => shared.forms || store(key, of))

  const { forget, keep } = shared
  const state = shared.state as Ref<Entry<K>>
  useOpenForm()
  watch(state, keep, { deep: true })
  // `keep` is for a form that was closed before what it has sent was refused.
  return Object.assign(state, { name, forget, keep })
}

/** For a form that stays open after a success: what it has sent can be read until it closes. */
export function useReadable<T>(entered: Ref<T>) {
  const sent = shallowRef<T>()
  return {
    shown: computed(() => sent.value ?? entered.value),
    showSent: (filled: T) => void (sent.value = filled),
  }
}

/** What open screens were given, by its key. That of the last one is stored. */
const given = new Map<keyof HandOvers, { value: unknown }[]>()

/** What the opener has handed over, also after a reload of the screen. It goes when that closes. */
export function useHanded<K extends keyof HandOvers>(key: K, value = peek(key)) {
  const own = { value }
  const others = () => (given.get(key) ?? []).filter(other => other !== own)
  // A login that has run out would otherwise lead to the home, where nobody gives it again.
  useOpenForm()
  given.set(key, [...others(), own])
  if (value !== undefined) give(key, value)
  onUnmounted(() => given.set(key, others()))
  onLeft(() => {
    const last = given.get(key)!.at(-1)?.value as HandOvers[K] | undefined
    if (last === undefined) take(key)
    else give(key, last)
  })
  return value
}
