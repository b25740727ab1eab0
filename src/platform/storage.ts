/**
 * The phone's key-value storage, read and written at once. Values are copies: changing one that was
 * read changes nothing that is stored.
 */
import { readable, type Check } from './shape'
import { storedShapes } from './stored-shapes'

/**
 * The records kept, by key. The module that owns a record adds its type here, and its shape to
 * `storedShapes`.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Stored {}

/** Stands for a record that is not there: an empty text, whose fields read as undefined. */
type Missing<T> = T extends readonly unknown[]
  ? ''
  : T extends object
    ? '' & { [K in keyof T]?: undefined }
    : ''

/** What a key takes: its record, perhaps not yet whole, or nothing. */
type Storable<T> = (T extends readonly unknown[] ? T : Partial<T>) | '' | undefined

const prefix = 'tovira.'

/** Values that the phone had no room for. They live until the app ends. */
const unwritten = new Map<string, string>()

function parse(text: string | null): unknown {
  try {
    return text === null ? undefined : JSON.parse(text)
  } catch {
    return undefined
  }
}

/** The storage under one set of keys. A value of the wrong shape counts as absent. */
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

/** Says whether the phone has kept the value. It is there for the rest of the run in any case. */
export const saveData = <K extends keyof Stored>(key: K, value: Storable<Stored[K]>) =>
  storage.write(key, value)

export const removeData = (...keys: (keyof Stored)[]) => keys.forEach(storage.remove)

export function clearData() {
  unwritten.clear()
  for (const key of Object.keys(localStorage)) {
    if (key.startsWith(prefix)) localStorage.removeItem(key)
  }
}
