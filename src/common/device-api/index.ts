import { deviceInfo } from '@/platform/device/info'
import { useStore } from '@/store'

export { getChooseLocation } from './choose-location'
export {
  authorizeLocation,
  getLocationMain,
  getLocationOnce,
  getUserZoneLocation,
  measure,
  relocate,
  soon,
} from './location'
export { commonPermissionWindows } from './permission'

export const getDeviceInfo = async () => deviceInfo()

export async function getSystemInfo() {
  useStore().setSysinfo({ ...(await getDeviceInfo()), provider: 0 })
}
