import { shallowRef } from 'vue'
import { Capacitor } from '@capacitor/core'
import { toPoint, type Point } from '../map-view/point'

const timeLimit = 10_000

/** A browser's own timeout doesn't run while its permission prompt is unanswered. */
const patience = 30_000

/** The last position found since the app started. */
export const ownPosition = shallowRef<Point>()

/** Whether the phone is asking the customer if the app may locate them. */
export const isAsking = shallowRef(false)

/** Gets the phone's position in GCJ-02 coordinates, or rejects with the phone's error. */
export async function locate(): Promise<Point> {
  const [{ Geolocation }, { default: gcoord }] = await Promise.all([
    import('@capacitor/geolocation'),
    import('gcoord'),
  ])
  const permission = await Geolocation.checkPermissions().catch(() => undefined)
  isAsking.value = Boolean(permission?.location.startsWith('prompt'))
  const { coords } = await Promise.race([
    Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: timeLimit }),
    afterPatience(),
  ]).finally(() => (isAsking.value = false))
  const place = gcoord.transform([coords.longitude, coords.latitude], gcoord.WGS84, gcoord.GCJ02)
  return (ownPosition.value = toPoint(place[0], place[1]))
}

const afterPatience = () =>
  new Promise<never>((_, reject) => setTimeout(reject, patience, new Error('timeout')))

/** Whether the phone can be located without a question to the customer. */
export async function isAllowed() {
  const { Geolocation } = await import('@capacitor/geolocation')
  const { location } = await Geolocation.checkPermissions()
  return location === 'granted'
}

/** Checks the location permission, asking for it on a phone. GPS switched off is not a refusal. */
export async function mayLocate() {
  const { Geolocation } = await import('@capacitor/geolocation')
  try {
    const { location, coarseLocation } = Capacitor.isNativePlatform()
      ? await Geolocation.requestPermissions()
      : await Geolocation.checkPermissions()
    return [location, coarseLocation].includes('granted')
  } catch {
    return true
  }
}
