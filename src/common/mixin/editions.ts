import { runMode } from '@/platform/run-mode'
import { getData } from '@/platform/storage'
import { systemService } from '@/settings'
import { handleOssImage } from '../fun/images'

/** The web host for links that are shared outside the app. */
export const mixinGetBaseUrl = () =>
  runMode.IS_BETA ? systemService.shareHostBeta : systemService.shareHost

/** Returns the URL of this edition's own footer logo, or "show" for the platform's default logo. */
export function mixinIsShowPlatformMark() {
  const own = systemService.bottomLogoEditions.find(({ appId }) => appId === getData('appId'))
  return own ? handleOssImage(own.logo) + '?v=1' : 'show'
}

/** Some editions can't ask the messenger for the customer's phone number. */
export const mixinIsNoPhoneAuthApp = () =>
  systemService.noPhoneAuthAppIds.includes(getData('appId'))
