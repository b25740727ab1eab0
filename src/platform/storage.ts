/**
 * The phone's key-value storage, read and written at once. Values are copies: changing one that was
 * read changes nothing that is stored.
 */

/** The records kept, by key. The module that owns a record adds its type here. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Stored {}

/** Stands for a record that is not there: an empty text, whose fields read as undefined. */
type Missing<T> = T extends readonly unknown[]
  ? ''
  : T extends object
    ? '' & { [K in keyof T]?: undefined }
    : ''

/** What a key takes: its record, perhaps not yet whole, or nothing. */
type Storable<K> = K extends keyof Stored
  ? (Stored[K] extends readonly unknown[] ? Stored[K] : Partial<Stored[K]>) | '' | undefined
  : unknown

const prefix = 'tovira.'

/** Values that the phone had no room for. They live until the app ends. */
const unwritten = new Map<string, string>()

export function getData<K extends keyof Stored>(
  key: K,
  once?: boolean,
): Stored[K] | Missing<Stored[K]>
export function getData<T = unknown>(key: string, once?: boolean): T | Missing<T>
export function getData(key: string, once = false) {
  const text = unwritten.get(key) ?? localStorage.getItem(prefix + key)
  if (once) removeData(key)
  if (text === null) return ''
  try {
    return JSON.parse(text)
  } catch {
    return ''
  }
}

/** Says whether the phone has kept the value. It is there for the rest of the run in any case. */
export function saveData<K extends string>(key: K, value: Storable<K>): boolean {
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
}

export function removeData(...keys: string[]) {
  for (const key of keys) {
    unwritten.delete(key)
    localStorage.removeItem(prefix + key)
  }
}

export function clearData() {
  unwritten.clear()
  for (const key of Object.keys(localStorage)) {
    if (key.startsWith(prefix)) localStorage.removeItem(key)
  }
}
