import { getData } from '@/platform/storage'
import type { Position } from '@/store/types'
import { commonPermissionWindows } from '../device-api'
import { calcLinearDistance } from '../fun/distance'
import { makePhoneCall } from '../fun/links'
import { tips } from '../fun/messages'

/** How far a place is from another, or from the customer; false when nobody can tell. */
export function mixinCalcDistance(from?: Position, to: Position = '') {
  const [lng1, lat1] = (from || getData('userLocation')).split(',')
  const [lng2, lat2] = to.split(',')
  return calcLinearDistance(lng1, lat1, lng2, lat2)
}

/** Asks before the first call. What is no number, such as a messenger name, is only shown. */
export async function mixinMakePhoneCall(number: string | number) {
  if (!(await commonPermissionWindows('appMakePhoneCall'))) return
  if (Number.isNaN(Number(number))) tips(String(number))
  else makePhoneCall(number)
}
