import type { Ref } from 'vue'
import { useDragOff } from '../drag-off'
import { below, pressBack, settle, top, type Screen } from './stack'

const edge = 20

/** A swipe from the left edge closes the screen, as the phone's own screens do. */
export const useSwipeBack = (frame: Ref<HTMLElement | null>, screen: Screen) =>
  useDragOff(frame, {
    axis: 'x',
    allows: ({ clientX }) =>
      top.value === screen &&
      below() !== undefined &&
      clientX - frame.value!.getBoundingClientRect().left < edge,
    begins: () => (below().covered = false),
    off() {
      pressBack()
      return top.value !== screen
    },
    returns: settle,
  })
