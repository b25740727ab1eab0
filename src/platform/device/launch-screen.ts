import { Capacitor } from '@capacitor/core'
import { watch } from 'vue'
import { dialogOpen } from '../dialog/dialog'
import { top } from '../stack/stack'

const hasSomethingToShow = () => top.value?.component || top.value?.failed || dialogOpen.value

/** The native launch screen stays until the first screen has loaded or failed, or a dialog opens. */
export async function closeLaunchScreen() {
  if (!Capacitor.isNativePlatform()) return
  const { SplashScreen } = await import('@capacitor/splash-screen')
  if (hasSomethingToShow()) await SplashScreen.hide()
  else watch(hasSomethingToShow, () => SplashScreen.hide(), { once: true, flush: 'post' })
}
