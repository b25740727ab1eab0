import {
  computed,
  inject,
  onActivated,
  onDeactivated,
  onMounted,
  onUnmounted,
  watch,
  type InjectionKey,
} from 'vue'
import { rpxToPx } from '../rpx'
import type { QueryOf } from './queries'
import type { Path } from './routes'
import { appVisible, top, type Screen } from './stack'

export interface ScreenContext {
  screen: Screen
  pullDown: Set<() => unknown>
  bottom: Set<() => unknown>
  scroll: Set<(top: number) => void>
}

export const screenKey: InjectionKey<ScreenContext> = Symbol('screen')

const useContext = () => {
  const context = inject(screenKey)
  if (!context) throw new Error('Only a screen and its widgets have this hook')
  return context
}

/** The screen that a component belongs to. */
export const useScreen = () => useContext().screen

/**
 * Pass the screen's path as the type, or a union for a shared widget:
 * `useQuery<'/pages/shop/shop'>()`.
 */
export const useQuery = <P extends Path = never>() => useScreen().query as QueryOf<P>

/** Whether the customer sees the screen now. */
export function useShown() {
  const screen = useScreen()
  return computed(() => top.value === screen && appVisible.value)
}

/** Runs each time the screen comes to the front, including the first time. */
export function onShow(run: () => unknown) {
  const shown = useShown()
  onMounted(() => shown.value && run())
  watch(shown, now => now && run(), { flush: 'post' })
}

/** Runs each time the customer comes back to the screen. */
export function onBack(run: () => unknown) {
  watch(useShown(), now => now && run(), { flush: 'post' })
}

export function onHide(run: () => unknown) {
  watch(useShown(), now => !now && run(), { flush: 'post' })
}

/** A widget that `KeepAlive` holds back doesn't listen meanwhile. */
function listen<T>(set: Set<T>, run: T) {
  const start = () => set.add(run)
  const stop = () => set.delete(run)
  onMounted(start)
  onActivated(start)
  onDeactivated(stop)
  onUnmounted(stop)
}

/** The refresh indicator spins until the promise that `run` returns has settled. */
export const onPullDown = (run: () => unknown) => listen(useContext().pullDown, run)

/** Whether the customer sees the end of a page, or nearly so: below a list, there may be room for a bar. */
export const isAtEnd = ({ scrollTop, clientHeight, scrollHeight }: Element) =>
  scrollTop + clientHeight >= scrollHeight - rpxToPx(400)

export const onBottom = (run: () => unknown) => listen(useContext().bottom, run)

export const onPageScroll = (run: (top: number) => void) => listen(useContext().scroll, run)

/** Puts a share button on the bar. `make` gives the card when the customer taps it. */
export function onShare(make: NonNullable<Screen['share']>) {
  useScreen().share = make
}
