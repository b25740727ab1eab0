import { openAppSettings } from '@/platform/device/app'
import { locate, mayLocate } from '@/platform/device/position'
import { busy, showModal } from '@/platform/dialog/dialog'
import { writePoint } from '@/platform/map-view/point'
import { runMode } from '@/platform/run-mode'
import { getData, removeData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code, Position } from '@/store/types'
import { pause } from '../rate'
import { same } from '../values'
import { commonPermissionWindows } from './permission'

declare module '@/platform/storage' {
  interface Stored {
    /** Where a zone has placed the customer, such as at its centre, and their own last position. */
    zonePosition: { zone_id: Code; location: Position; own: Position; isChosen?: boolean }
    /** Where the phone was last found, and when. That outlasts a place that the customer chooses. */
    lastFix: { location: Position; at: number }
  }
}

interface Fix {
  /** 1 found, 0 not found, -1 asked too often. */
  status: 1 | 0 | -1
  location: Position
}

export const authorizeLocation = () => mayLocate()

/** The last position that was measured, or chosen by the customer. */
function ownPosition() {
  const { location, own = '', isChosen = false } = getData('zonePosition') || {}
  const present = getData('userLocation')
  if (present === location) return { own, isChosen }
  return { own: present, isChosen: Boolean(getData('isMyAddress')) }
}

/** Takes a place of the zone for the customer's position, until they leave the zone. */
export function placeInZone(zone_id: Code = '', location: Position = '') {
  saveData('zonePosition', { zone_id, location, ...ownPosition() })
  saveData('userLocation', location)
}

/** In another zone, the customer is no longer where the former one had placed them. */
export function leavePlaceInZone() {
  const store = useStore()
  const { zone_id, location } = getData('zonePosition') || {}
  if (!location || same(zone_id, store.zone_id)) return
  if (location === getData('userLocation')) {
    const { own, isChosen } = ownPosition()
    saveData('userLocation', own)
    saveData('isMyAddress', isChosen)
    // A chosen place has kept its name.
    if (!isChosen) {
      removeData('wmLocationTitle')
      store.setLocationTitle()
    }
  }
  removeData('zonePosition')
}

/** The customer's last known position, or else the zone's centre. */
export function getUserZoneLocation(): Position {
  const { zone_id, coordinate } = useStore().knownZone
  if (!getData('userLocation')) placeInZone(zone_id, coordinate)
  return getData('userLocation')
}

const noteFix = (location: Position) => saveData('lastFix', { location, at: Date.now() })

/** Finds the phone, and notes where and when. It fails as the phone does. */
export async function takeFix() {
  const location = writePoint(await locate())
  noteFix(location)
  return location
}

/** The customer's position: where they have said that they are, or else where the phone is. */
export async function getLocationMain(): Promise<Position> {
  const isChosen = getData('isMyAddress') && !runMode.debug
  if (!isChosen) return findPhone()
  useStore().setRegainLocation(false)
  return getData('userLocation')
}

/**
 * Looks for the phone itself. Returns the customer's last known position if that fails or isn't allowed, or if
 * they have chosen one.
 */
export async function findPhone(): Promise<Position> {
  useStore().setRegainLocation(false)
  if (runMode.debug) {
    const { userLocation = '' } = runMode.debugInfo
    saveData('userLocation', userLocation)
    noteFix(userLocation)
    return userLocation
  }
  try {
    if (await commonPermissionWindows('appGetLocation')) return (await getLocationOnce()).location
  } catch (error) {
    console.error('location:', error)
  }
  return getUserZoneLocation()
}

/** The browser's own question may stay open for as long as the customer likes. */
const patience = 5000

/** Waits for a position, but goes on without one that takes long. */
export const soon = (position: Promise<Position>) => Promise.race([position, pause(patience)])

/** Locates the customer anew. Meanwhile they may go on with all that needs no position. */
export async function relocate() {
  const position = findPhone()
  await busy('重新定位中...', () => soon(position), false)
  return position
}

let fixing: Promise<Fix> | undefined

/** Asks the phone for its position. Concurrent calls share one request. */
export const getLocationOnce = () => (fixing ??= fix().finally(() => (fixing = undefined)))

async function read() {
  const location = await takeFix()
  useStore().setLocationFailModalContent('')
  // Locating takes a while, and must not overwrite a place that the customer chose meanwhile.
  if (!getData('isMyAddress')) saveData('userLocation', location)
  return getUserZoneLocation()
}

async function fix(): Promise<Fix> {
  try {
    return { status: 1, location: await read() }
  } catch (error) {
    const status = String((error as Error)?.message).includes('频繁调用') ? -1 : 0
    if (status === -1 || !isNeeded()) return { status, location: getUserZoneLocation() }
    const allowed = await authorizeLocation()
    const text = allowed ? '手机GPS功能未开启，请开启后重试' : '小程序未授权定位，请开启授权后重试'
    useStore().setLocationFailModalContent(text)
    offerRetry(text, allowed)
    return { status, location: '' }
  }
}

/** Whether the operator can't do without a position, and the customer has chosen none meanwhile. */
const isNeeded = () =>
  !getData('isMyAddress') &&
  (Number(getData('agency').force_location) === 1 || getData('zoneListMode') === 'hand')

/** Nobody awaits this dialog. A retry stores the position. */
async function offerRetry(content: string, allowed: boolean) {
  const confirmText = allowed ? '重试' : '前往开启'
  const { confirm } = await showModal({ title: '定位失败', content, confirmText })
  if (!confirm) return
  if (allowed) {
    await getLocationMain()
  } else {
    // The flag is set first, because `openAppSettings` may resolve only after the app has resumed.
    useStore().setRegainLocation(true)
    await openAppSettings()
  }
}
