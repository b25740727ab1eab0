import { Capacitor } from '@capacitor/core'
import { watch } from 'vue'
import { top } from '../stack/stack'

/** The phone's clock and battery take the text colour of the screen's bar, which they stand on. */
export function followBarText() {
  if (!Capacitor.isNativePlatform()) return
  watch(
    () => top.value?.barText,
    async text => {
      const { StatusBar, Style } = await import('@capacitor/status-bar')
      await StatusBar.setStyle({ style: text === 'white' ? Style.Dark : Style.Light })
    },
    { immediate: true },
  )
}
