import { getData, saveData, type Stored } from '@/platform/storage'
import { useStore } from '.'

/** For tests: stores these values, which may be partial, and starts the store from them. */
export function keep(records: Partial<Record<keyof Stored, unknown>>) {
  for (const [key, value] of Object.entries(records)) saveData(key as keyof Stored, value as never)
  useStore().settings = getData('settings') || {}
}
