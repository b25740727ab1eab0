import { computed, ref } from 'vue'
import { useStore } from '@/store'

/** What the two bars that order shops have in common. */
export function useShopSort(changed: (title: string) => void) {
  const store = useStore()
  const chosen = ref(0)
  const sorts = computed(() => store.shopNavList)
  /** Another zone may offer fewer ways. */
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
