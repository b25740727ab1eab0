/*
 * Gathers the device helpers under one import path, and copies the phone's details into the store
 * with `provider` 0, whatever value those details carry.
 */
import { deviceInfo } from '@/platform/device/info'
import { useStore } from '@/store'

export { getChooseLocation } from './choose-location'
export {
  authorizeLocation,
  findPhone,
  getLocationMain,
  getLocationOnce,
  getUserZoneLocation,
  relocate,
  soon,
} from './location'
export { commonPermissionWindows } from './permission'

export const getDeviceInfo = async () => deviceInfo()

export async function getSystemInfo() {
  useStore().setSysinfo({ ...(await getDeviceInfo()), provider: 0 })
}
