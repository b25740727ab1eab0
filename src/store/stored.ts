import { computed, shallowReactive } from 'vue'
import { getData, onStored, saveData, type Part, type Stored } from '@/platform/storage'

const known = shallowReactive<Record<string, unknown>>({})

onStored((key, value) => {
  if (key in known) known[key] = value
})

/**
 * A stored value as a piece of state: it follows whoever stores the value, and setting it stores it.
 * `absent` stands for a value that is missing or has the wrong shape.
 */
export function stored<K extends keyof Stored>(key: K, absent: Part<Stored[K]>) {
  if (!(key in known)) known[key] = getData(key)
  return computed({
    get: () => (known[key] || absent) as Part<Stored[K]>,
    set: value => void saveData(key, value),
  })
}
