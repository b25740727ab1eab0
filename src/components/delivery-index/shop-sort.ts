import { computed, ref } from 'vue'
import { useStore } from '@/store'

/** The state shared by the two sort bars of a shop list. */
export function useShopSort(changed: (title: string) => void) {
  const store = useStore()
  const chosen = ref(0)
  const sorts = computed(() => store.shopNavList)
  /** Falls back to the first sort order, because a new zone may offer fewer. */
  const active = computed(() => (chosen.value < sorts.value.length ? chosen.value : 0))

  return {
    sorts,
    active,
    current: {
      getCurrentTitle: () => sorts.value[active.value].title,
      getCurrentValue: () => sorts.value[active.value].value,
    },
    choose(index: number) {
      chosen.value = index
      changed(sorts.value[index].title)
    },
  }
}
