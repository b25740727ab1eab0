import { saveData, type Stored } from '@/platform/storage'

/** For tests: the phone holds these records, whole or not. */
export function keep(records: Partial<Record<keyof Stored, unknown>>) {
  for (const [key, value] of Object.entries(records)) saveData(key as keyof Stored, value as never)
}
