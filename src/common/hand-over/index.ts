import { storageOf } from '@/platform/storage'
import { handOverShapes } from './shapes'

/**
 * Values that one screen leaves for another, by key. The module that owns one adds its type here, and
 * its shape to shapes.ts. They are stored, so they outlast a reload.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface HandOvers {}

const storage = storageOf<HandOvers>(handOverShapes)

export function give<K extends keyof HandOvers>(key: K, value: HandOvers[K]) {
  storage.write(key, value)
}

/** Reads a value and leaves it in place. */
export const peek = storage.read

/** Reads a value and removes it. */
export function take<K extends keyof HandOvers>(key: K) {
  const value = peek(key)
  storage.remove(key)
  return value
}
