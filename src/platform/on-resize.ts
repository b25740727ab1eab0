import { onMounted, onUnmounted, type Ref } from 'vue'

/**
 * Calls `measure` once the elements are laid out, and again when their size changes. Reading a size
 * right at mount would force the browser to lay out a half-built screen.
 */
export function onResize(elements: Readonly<Ref<Element | null>>[], measure: () => void) {
  const observer = new ResizeObserver(measure)
  onMounted(() => elements.forEach(({ value }) => observer.observe(value!)))
  onUnmounted(() => observer.disconnect())
}
