import { getData } from '@/platform/storage'
import type { Position } from '@/store/types'
import { commonPermissionWindows } from '../device-api'
import { calcLinearDistance, coordinates } from '../fun/distance'
import { makePhoneCall } from '../fun/links'
import { tips } from '../fun/messages'

/** Formats the distance between two positions; `from` defaults to the customer's. False if unknown. */
export const mixinCalcDistance = (from?: Position | null, to?: Position | null) =>
  calcLinearDistance(...coordinates(from || getData('userLocation')), ...coordinates(to))

/**
 * Asks for permission before the first call. A contact that isn't a number is only shown in a
 * toast.
 */
export async function mixinMakePhoneCall(number: string | number) {
  if (!(await commonPermissionWindows('appMakePhoneCall'))) return
  if (Number.isNaN(Number(number))) tips(String(number))
  else makePhoneCall(number)
}
