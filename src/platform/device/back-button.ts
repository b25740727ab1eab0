import { Capacitor } from '@capacitor/core'
import { pressBack } from '../stack/stack'

/** Android's back button closes what was opened last. Where nothing is left to close, it leaves the app. */
export async function followBackButton() {
  if (Capacitor.getPlatform() !== 'android') return
  const { App } = await import('@capacitor/app')
  await App.addListener('backButton', () => {
    if (!pressBack()) App.minimizeApp()
  })
}
