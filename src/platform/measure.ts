import { onMounted, onUnmounted, type Ref } from 'vue'

/**
 * Measures elements once they are laid out, and again when their size changes. Asking for a size at once
 * would make the browser lay out a screen that is only half there.
 */
export function onResize(elements: Readonly<Ref<Element | null>>[], measure: () => void) {
  const observer = new ResizeObserver(measure)
  onMounted(() => elements.forEach(({ value }) => observer.observe(value!)))
  onUnmounted(() => observer.disconnect())
}
