import { Capacitor } from '@capacitor/core'
import { watch } from 'vue'
import { top } from '../stack/stack'

/** The status bar overlays the app, so screens leave room for it and set the colour of its text. */
export async function followStatusBar() {
  if (!Capacitor.isNativePlatform()) return
  const { StatusBar, Style } = await import('@capacitor/status-bar')
  if (Capacitor.getPlatform() === 'android') {
    // Older Android web views don't report the status bar's height through `safe-area-inset-top`.
    const { height } = await StatusBar.getInfo()
    document.documentElement.style.setProperty('--status-bar', `${height}px`)
  }
  watch(
    () => top.value?.barText,
    text => StatusBar.setStyle({ style: text === 'white' ? Style.Dark : Style.Light }),
    { immediate: true },
  )
}
