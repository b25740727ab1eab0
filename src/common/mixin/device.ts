import { getData } from '@/platform/storage'
import type { Position } from '@/store/types'
import { commonPermissionWindows } from '../device-api'
import { calcLinearDistance, coordinates } from '../fun/distance'
import { makePhoneCall } from '../fun/links'
import { tips } from '../fun/messages'

/** How far a place is from another, or from the customer; false when nobody can tell. */
export const mixinCalcDistance = (from?: Position | null, to?: Position | null) =>
  calcLinearDistance(...coordinates(from || getData('userLocation')), ...coordinates(to))

/** Asks before the first call. What is no number, such as a messenger name, is only shown. */
export async function mixinMakePhoneCall(number: string | number) {
  if (!(await commonPermissionWindows('appMakePhoneCall'))) return
  if (Number.isNaN(Number(number))) tips(String(number))
  else makePhoneCall(number)
}
