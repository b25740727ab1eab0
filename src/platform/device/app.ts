import { Capacitor } from '@capacitor/core'
import { showModal } from '../dialog/dialog'

/** Reloads the app at its first screen, or at `url`, whose query the launch then reads. */
export function restart(url = '') {
  history.replaceState(history.state, '', '#' + url)
  location.reload()
}

/** Only Android lets an app exit; everywhere else it restarts instead. */
export async function quit() {
  if (Capacitor.getPlatform() !== 'android') return restart()
  const { App } = await import('@capacitor/app')
  await App.exitApp()
}

/** Opens the app's page in the phone's settings, where the customer grants permissions. */
export async function openAppSettings() {
  if (!Capacitor.isNativePlatform()) {
    await showModal({
      title: '提示',
      content: '请点击浏览器地址栏左侧的图标，允许本网站使用该权限，然后刷新页面',
      showCancel: false,
    })
    return
  }
  const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.open({
    optionAndroid: AndroidSettings.ApplicationDetails,
    optionIOS: IOSSettings.App,
  })
}

/** Offers to open the phone's settings after something failed for lack of a permission. */
export async function offerAppSettings(content: string) {
  const { confirm } = await showModal({ title: '提示', content, confirmText: '前往开启' })
  if (confirm) await openAppSettings()
}

/** Opens an address outside the app: in the phone's browser or in the app that it belongs to. */
export function openOutside(url: string) {
  // The native shell hands an external URL to the system and stays on the current page.
  if (Capacitor.isNativePlatform()) location.href = url
  else open(url, '_blank', 'noopener')
}
