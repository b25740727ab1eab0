import { computed, shallowReactive, shallowRef, watch, type Ref } from 'vue'
import { useScreen } from '@/platform/stack/hooks'
import { holdBack, top, type Screen } from '@/platform/stack/stack'

interface Layer {
  screen: Screen
  depth: number
  isCentred: boolean
  yields: boolean
}

const open = shallowReactive<Layer[]>([])
let newest = 100

/** Stacks sheets: the one opened last lies on top, and the phone's back button closes it first. */
export function useLayer(
  show: Ref<boolean>,
  isCentred: () => boolean,
  close: () => void,
  { yields = false } = {},
) {
  const screen = useScreen()
  const layer = shallowRef<Layer>()

  /**
   * A yielding sheet is hidden while its screen has an ordinary sheet or an older yielding one
   * open.
   */
  const isAway = computed(() => {
    const own = layer.value
    const goesFirst = (other: Layer) =>
      other.screen === screen && (!other.yields || other.depth < own!.depth)
    return Boolean(own?.yields && open.some(goesFirst))
  })

  function backPressed() {
    if (top.value !== screen || isAway.value) return false
    close()
    return true
  }

  watch(
    show,
    (now, _, cleanUp) => {
      if (!now) return
      const own = { screen, depth: newest++, isCentred: isCentred(), yields }
      layer.value = own
      open.push(own)
      const release = holdBack(backPressed)
      cleanUp(() => {
        release()
        open.splice(open.indexOf(own), 1)
      })
    },
    { immediate: true },
  )

  return {
    isAway,
    depth: computed(() => layer.value?.depth),
    /** Of several centred sheets only the newest is visible; the others wait until it closes. */
    waits: computed(() => {
      const own = layer.value
      const covers = (other: Layer) =>
        other.isCentred && !other.yields && other.screen === screen && other.depth > own!.depth
      return Boolean(own?.isCentred && open.some(covers))
    }),
  }
}

/** For what opens over its screen without being a sheet, such as a drop-down: going back closes it first. */
export function useBackCloses(isOpen: Ref<boolean>) {
  useLayer(
    isOpen,
    () => false,
    () => (isOpen.value = false),
  )
}
