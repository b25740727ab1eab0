import { Capacitor } from '@capacitor/core'
import { showModal } from '../dialog/dialog'

/** Starts the app anew, at its first screen or at an address whose query the launch reads. */
export function restart(url = '') {
  history.replaceState(history.state, '', '#' + url)
  location.reload()
}

/** Ends the app. Only Android lets an app do so; everywhere else it starts anew. */
export async function quit() {
  if (Capacitor.getPlatform() !== 'android') return restart()
  const { App } = await import('@capacitor/app')
  await App.exitApp()
}

/** Opens the app's page in the phone's settings, where the customer allows it what it may do. */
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

/** Something failed because the customer once forbade it: shows the way to allow it after all. */
export async function offerAppSettings(content: string) {
  const { confirm } = await showModal({ title: '提示', content, confirmText: '前往开启' })
  if (confirm) await openAppSettings()
}

/** Opens an address outside the app: in the phone's browser or in the app that it belongs to. */
export function openOutside(url: string) {
  // A phone leaves the app where it is when an address isn't its own.
  if (Capacitor.isNativePlatform()) location.href = url
  else open(url, '_blank', 'noopener')
}
