import { onUnmounted, watchEffect } from 'vue'

/** The page has an outline of the home, which stands there before any script or style has come. */
const outline = () => document.getElementById('outline')

/** Mounts the app beneath the outline, which would otherwise go with all that the page holds. */
export function mountBeneath(mount: (root: Element) => unknown, root: Element) {
  const kept = outline()
  mount(root)
  if (kept) root.append(kept)
}

/** Shows the outline while the home has nothing to show. It leaves the tabs free once they are there. */
export function useOutline(isNeeded: () => boolean, hasTabs: () => boolean) {
  const show = (isShown: boolean) => outline()?.toggleAttribute('hidden', !isShown)
  watchEffect(() => show(isNeeded()))
  watchEffect(() => outline()?.classList.toggle('above-tabs', hasTabs()))
  onUnmounted(() => show(false))
}
