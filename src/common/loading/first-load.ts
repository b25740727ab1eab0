import { ref, watch } from 'vue'

/** True until a list has loaded or failed for the first time, while a screen shows its skeleton. */
export function useFirstLoad(list: { reply?: unknown; failed: boolean }) {
  const isFirst = ref(true)
  watch(
    () => list.reply || list.failed,
    () => (isFirst.value = false),
    { once: true },
  )
  return isFirst
}
