import { getData } from '@/platform/storage'
import { systemService } from '@/settings'
import { handleOssImage } from '../fun/images'

/** The web host of links that leave the app. */
export const mixinGetBaseUrl = () =>
  systemService.IS_BETA ? systemService.shareHostBeta : systemService.shareHost

/** "show" for the platform's mark at the foot of a page, or the picture that this edition has there. */
export function mixinIsShowPlatformMark() {
  const own = systemService.bottomLogoEditions.find(({ appId }) => appId === getData('appId'))
  return own ? handleOssImage(own.logo) + '?v=1' : 'show'
}

/** Some editions can't ask the messenger for the customer's phone number. */
export const mixinIsNoPhoneAuthApp = () =>
  systemService.noPhoneAuthAppIds.includes(getData('appId'))
