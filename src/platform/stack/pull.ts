import { ref, watch, type Ref } from 'vue'

const reach = 60

/** Pulling the page down at its top. What is fixed on the page stays where it is. */
export function usePull(
  page: Ref<HTMLElement | undefined>,
  enabled: () => boolean,
  handlers: Set<() => unknown>,
) {
  const pulled = ref(0)
  const refreshing = ref(false)
  let start: number | undefined

  function begin(event: TouchEvent) {
    const idle = enabled() && !refreshing.value && page.value?.scrollTop === 0
    start = idle && event.touches.length === 1 ? event.touches[0].clientY : undefined
  }

  function move(event: TouchEvent) {
    if (start === undefined) return
    if (page.value?.scrollTop) return void (start = undefined)
    const way = event.touches[0].clientY - start
    pulled.value = way > 0 ? Math.min(way / 2, reach * 1.5) : 0
  }

  async function end() {
    const enough = pulled.value >= reach
    start = undefined
    pulled.value = 0
    if (!enough) return
    refreshing.value = true
    await Promise.allSettled([...handlers].map(async run => run()))
    refreshing.value = false
  }

  watch(page, (element, _, cleanUp) => {
    if (!element) return
    const listening = new AbortController()
    const options = { passive: true, signal: listening.signal }
    element.addEventListener('touchstart', begin, options)
    element.addEventListener('touchmove', move, options)
    element.addEventListener('touchend', end, options)
    element.addEventListener('touchcancel', end, options)
    cleanUp(() => listening.abort())
  })

  return { pulled, refreshing }
}
