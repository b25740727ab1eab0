import { ref } from 'vue'
import { useRepeat } from '@/common/screen'

/** How far a finger moves before it turns the fan, in pixels. */
const SWIPE = 15

interface Options {
  count: () => number
  /** Milliseconds between two turns. */
  interval: number
  /** Whether the fan goes on turning after a touch. */
  resumes: boolean
}

/** A looping carousel whose cards are stacked on both sides behind the front card. */
export function useFan({ count, interval, resumes }: Options) {
  const offset = ref(0)
  const step = (by: number) => (offset.value += by)
  const turning = useRepeat(interval, () => step(1))
  turning.start()

  let startX = 0
  let direction = 0
  const touchend = () => {
    if (resumes) turning.start()
    if (direction) step(direction)
  }

  return {
    /** The place of a card: 0 in front, 1 the next on the right, -1 the next on the left. */
    place(index: number) {
      const total = count()
      const after = (((index - offset.value) % total) + total) % total
      return after <= total / 2 ? after : after - total
    },
    touch: {
      touchstart(event: TouchEvent) {
        turning.stop()
        startX = event.touches[0].clientX
        direction = 0
      },
      touchmove(event: TouchEvent) {
        const moved = event.touches[0].clientX - startX
        direction = Math.abs(moved) > SWIPE ? -Math.sign(moved) : 0
      },
      touchend,
      touchcancel: touchend,
    },
  }
}
