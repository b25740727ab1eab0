/**
 * Synchronous key-value storage on the phone. Values are copies: changing a value that was read
 * doesn't change what is stored.
 */
import { readable, type Check } from './shape'
import { storedShapes, valuesOf } from './stored-shapes'

/**
 * The records kept, by key. The module that uses a record adds its type here, and its shape to
 * stored-shapes.ts, under the name of its owner.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Stored {}

/** An absent value reads as an empty string, typed so that its fields can be read as undefined. */
type Missing<T> = T extends readonly unknown[]
  ? ''
  : T extends object
    ? '' & { [K in keyof T]?: undefined }
    : ''

/** A record may be stored in part. */
export type Part<T> = T extends readonly unknown[] ? T : Partial<T>

const prefix = 'tovira.'

/** Values that didn't fit into the storage are kept in memory until the app ends. */
const unwritten = new Map<string, string>()

/** The next visit begins with these, whichever tab has stored them last. */
const lasting = new Set<string>(valuesOf('zone'))

/** What a tab has of its own lies in sessionStorage, as an empty text if it is absent. */
const isOwn = (key: string) => sessionStorage.getItem(prefix + key) !== null

/** Gives the tab these values of its own, as they are now. No other tab changes them from then on. */
export function ownInTab(...keys: string[]) {
  for (const key of keys.filter(key => !isOwn(key))) {
    sessionStorage.setItem(prefix + key, localStorage.getItem(prefix + key) ?? '')
  }
}

/** The tab has these in common with the others again, and forgets what they were here. */
export const shareWithTabs = (...keys: string[]) =>
  keys.forEach(key => sessionStorage.removeItem(prefix + key))

function parse(text: string | null): unknown {
  try {
    return text === null ? undefined : JSON.parse(text)
  } catch {
    return undefined
  }
}

type Listener = (key: string, value: unknown) => void

let tell: Listener = () => {}

/** The store listens here to whatever is stored or removed, because this file must do without Vue. */
export const onStored = (listener: Listener) => (tell = listener)

/** Typed access to a set of keys. A value of the wrong shape counts as absent. */
export const storageOf = <Values>(shapes: Record<keyof Values & string, Check>) => ({
  read<K extends keyof Values & string>(key: K) {
    const name = prefix + key
    const text = unwritten.get(key) ?? sessionStorage.getItem(name) ?? localStorage.getItem(name)
    return readable(parse(text), shapes[key]) as Values[K] | undefined
  },
  write(key: keyof Values & string, value: unknown) {
    const text = JSON.stringify(value ?? '')
    unwritten.set(key, text)
    try {
      const isTabs = isOwn(key)
      if (isTabs) sessionStorage.setItem(prefix + key, text)
      if (!isTabs || lasting.has(key)) localStorage.setItem(prefix + key, text)
      unwritten.delete(key)
    } catch (error) {
      console.error('storage: not written', key, error)
    }
    tell(key, readable(value, shapes[key]))
    return !unwritten.has(key)
  },
  remove(key: keyof Values & string) {
    unwritten.delete(key)
    localStorage.removeItem(prefix + key)
    if (isOwn(key)) sessionStorage.setItem(prefix + key, '')
    tell(key, undefined)
  },
})

const storage = storageOf<Stored>(storedShapes)

export function getData<K extends keyof Stored>(key: K, once = false) {
  const value = storage.read(key)
  if (once) storage.remove(key)
  return (value ?? '') as Stored[K] | Missing<Stored[K]>
}

/** Returns whether the value was persisted. Either way it can be read until the app ends. */
export const saveData = <K extends keyof Stored>(key: K, value: Part<Stored[K]> | '' | undefined) =>
  storage.write(key, value)

/** Whether a value would be read back whole, so that it is safe to put in place of another. */
export const isStorable = <K extends keyof Stored>(key: K, value: Stored[K]) =>
  JSON.stringify(readable(value, storedShapes[key])) === JSON.stringify(value)

export const removeData = (...keys: (keyof Stored)[]) => keys.forEach(storage.remove)

export function clearData() {
  const written = [localStorage, sessionStorage].flatMap(Object.keys)
  const names = written.filter(name => name.startsWith(prefix))
  const keys = [...unwritten.keys(), ...names.map(name => name.slice(prefix.length))]
  removeData(...(keys as (keyof Stored)[]))
  names.forEach(name => sessionStorage.removeItem(name))
}

/** Removes what a former build has stored by names that nobody knows any more, whoever it was about. */
export function keepOnly(keys: string[]) {
  const known = new Set(keys.map(key => prefix + key))
  const isOver = (name: string) => name.startsWith(prefix) && !known.has(name)
  Object.keys(localStorage)
    .filter(isOver)
    .forEach(name => localStorage.removeItem(name))
}

/** Runs when another tab of the browser, which has the same storage, has stored or removed a value. */
export const onOtherTab = (key: keyof Stored, run: () => void) =>
  addEventListener('storage', event => event.key === prefix + key && run())

/**
 * Only what is named here changes with the other tabs: another zone, say, would not go with the settings
 * and the screens of this one.
 */
export const followOtherTabs = (...keys: (keyof Stored)[]) =>
  keys.forEach(key => onOtherTab(key, () => tell(key, storage.read(key))))
