import { Capacitor } from '@capacitor/core'
import { watch } from 'vue'
import { top } from '../stack/stack'

/** The phone's clock and battery lie over the screen: its bar leaves them room and sets their colour. */
export async function followStatusBar() {
  if (!Capacitor.isNativePlatform()) return
  const { StatusBar, Style } = await import('@capacitor/status-bar')
  if (Capacitor.getPlatform() === 'android') {
    // Older web views don't tell the page how much is covered.
    const { height } = await StatusBar.getInfo()
    document.documentElement.style.setProperty('--status-bar', `${height}px`)
  }
  watch(
    () => top.value?.barText,
    text => StatusBar.setStyle({ style: text === 'white' ? Style.Dark : Style.Light }),
    { immediate: true },
  )
}
