import { storageOf } from '@/platform/storage'
import { handOverShapes } from './shapes'

/**
 * Values that one screen leaves for another, by key. The module that owns one adds its type here, and
 * its shape to `handOverShapes`. They are stored, so they outlast a reload.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface HandOvers {}

const storage = storageOf<HandOvers>(handOverShapes)

export function give<K extends keyof HandOvers>(key: K, value: HandOvers[K]) {
  storage.write(key, value)
}

/** What was left, which stays for the next reader. */
export const peek = storage.read

/** What was left, for this reader alone. */
export function take<K extends keyof HandOvers>(key: K) {
  const value = peek(key)
  storage.remove(key)
  return value
}
