import type { SwipeInstance } from 'vant'
import { computed, useTemplateRef } from 'vue'

/**
 * Positions the cards of a looping carousel (template ref `swipe`) whose neighbours show at the
 * sides. Vant wraps only one card around at each end, which would leave a gap next to it.
 */
export function useRing<Card>(list: () => Card[]) {
  const swipe = useTemplateRef<SwipeInstance>('swipe')
  /** Up to four cards are visible during a turn, so a list of two or three is doubled. */
  const cards = computed(() => ([2, 3].includes(list().length) ? [...list(), ...list()] : list()))

  function place(index: number) {
    const count = cards.value.length
    const rounds = Math.ceil(((swipe.value?.state.active ?? 0) - index) / count - 0.5)
    return { transform: `translateX(${rounds * count * 100}%)` }
  }

  return { cards, place }
}
