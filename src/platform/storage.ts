/**
 * Synchronous key-value storage on the phone. Values are copies: changing a value that was read
 * doesn't change what is stored.
 */
import { readable, type Check } from './shape'
import { storedShapes } from './stored-shapes'

/**
 * The records kept, by key. The module that owns a record adds its type here, and its shape to
 * `storedShapes`.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Stored {}

/** An absent value reads as an empty string, typed so that its fields can be read as undefined. */
type Missing<T> = T extends readonly unknown[]
  ? ''
  : T extends object
    ? '' & { [K in keyof T]?: undefined }
    : ''

/** A key can be given its value, a partial record, or nothing. */
type Storable<T> = (T extends readonly unknown[] ? T : Partial<T>) | '' | undefined

const prefix = 'tovira.'

/** Values that didn't fit into localStorage are kept in memory until the app ends. */
const unwritten = new Map<string, string>()

function parse(text: string | null): unknown {
  try {
    return text === null ? undefined : JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Typed access to a set of keys. A value of the wrong shape counts as absent. */
export const storageOf = <Values>(shapes: Record<keyof Values & string, Check>) => ({
  read<K extends keyof Values & string>(key: K) {
    const value = parse(unwritten.get(key) ?? localStorage.getItem(prefix + key))
    return readable(value, shapes[key]) as Values[K] | undefined
  },
  write(key: keyof Values & string, value: unknown) {
    const text = JSON.stringify(value ?? '')
    try {
      localStorage.setItem(prefix + key, text)
      unwritten.delete(key)
      return true
    } catch (error) {
      console.error('storage: not written', key, error)
      unwritten.set(key, text)
      return false
    }
  },
  remove(key: keyof Values & string) {
    unwritten.delete(key)
    localStorage.removeItem(prefix + key)
  },
})

const storage = storageOf<Stored>(storedShapes)

export function getData<K extends keyof Stored>(key: K, once = false) {
  const value = storage.read(key)
  if (once) storage.remove(key)
  return (value ?? '') as Stored[K] | Missing<Stored[K]>
}

/** Returns whether the value was persisted. Either way it can be read until the app ends. */
export const saveData = <K extends keyof Stored>(key: K, value: Storable<Stored[K]>) =>
  storage.write(key, value)

/** Whether a value would be read back whole, so that it is safe to put in place of another. */
export const isStorable = <K extends keyof Stored>(key: K, value: Stored[K]) =>
  JSON.stringify(readable(value, storedShapes[key])) === JSON.stringify(value)

export const removeData = (...keys: (keyof Stored)[]) => keys.forEach(storage.remove)

export function clearData() {
  unwritten.clear()
  for (const key of Object.keys(localStorage)) {
    if (key.startsWith(prefix)) localStorage.removeItem(key)
  }
}
