import type { SwipeInstance } from 'vant'
import { computed, useTemplateRef } from 'vue'

/**
 * For the carousel `swipe` whose neighbours look in at the sides. By itself it brings only one card round
 * at its ends, which leaves a gap beside that one.
 */
export function useRing<Card>(list: () => Card[]) {
  const swipe = useTemplateRef<SwipeInstance>('swipe')
  /** Four are in sight while it turns. */
  const cards = computed(() => ([2, 3].includes(list().length) ? [...list(), ...list()] : list()))

  function place(index: number) {
    const count = cards.value.length
    const rounds = Math.ceil(((swipe.value?.state.active ?? 0) - index) / count - 0.5)
    return { transform: `translateX(${rounds * count * 100}%)` }
  }

  return { cards, place }
}
