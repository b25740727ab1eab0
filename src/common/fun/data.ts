import { getData, type Stored } from '@/platform/storage'

export const trim = (text: string) => text.trim()

export const space2empty = (text: string) => text.replace(/\s/g, '')

export const deepCopy = <T>(value: T): T => JSON.parse(JSON.stringify(value || {}))

type Timed<Key = keyof Stored> = Key extends `${infer Name}_time` ? Name : never

/** Despite its name, true while the value is still fresh. Its time is stored under `<key>_time`. */
export const cacheIsTimeout = <Key extends Timed>(key: Key, seconds = 60) =>
  Date.now() / 1000 - Number(getData(`${key}_time` as const)) <= seconds
