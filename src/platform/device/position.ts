import { shallowRef } from 'vue'
import { Capacitor } from '@capacitor/core'
import { toPoint, type Point } from '../map-view/point'

const timeLimit = 10_000

/** A browser waits for ever when the customer overlooks its question. */
const patience = 30_000

/** Where the phone was found last in this run. */
export const ownPosition = shallowRef<Point>()

/** Finds the phone. Fails, with the phone's reason, when it can't be found. */
export async function locate(): Promise<Point> {
  const [{ Geolocation }, { default: gcoord }] = await Promise.all([
    import('@capacitor/geolocation'),
    import('gcoord'),
  ])
  const { coords } = await Promise.race([
    Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: timeLimit }),
    afterPatience(),
  ])
  const place = gcoord.transform([coords.longitude, coords.latitude], gcoord.WGS84, gcoord.GCJ02)
  return (ownPosition.value = toPoint(place[0], place[1]))
}

const afterPatience = () =>
  new Promise<never>((_, reject) => setTimeout(reject, patience, new Error('timeout')))

/** Whether the app may locate. A phone asks the customer; switched-off location is no refusal. */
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
