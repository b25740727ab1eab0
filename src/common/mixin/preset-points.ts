import { getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code, DeliveryPoint, ZonePointChoice } from '@/store/types'
import { same } from '../values'
import { mixinHandleIsOrder } from './point-limits'

type PointChoice = Pick<ZonePointChoice, 'pid' | 'sid'>

/** A point taken out of the operator's tree. */
export interface PickedPoint extends DeliveryPoint {
  pid: Code
  sid: Code
  /** Its name, after that of the place it belongs to. */
  area: string
}

/** A point with the customer's contact there. */
export interface UsedPoint extends PickedPoint {
  userName: string
  phone: string
  gender: Code
  content: string
  addition_text: string
}

declare module '@/platform/storage' {
  interface Stored {
    wmUsedPreAddressList: UsedPoint[]
    /** The point that was in use before a scanned one took its place. */
    cacheCurZoneUsedAddressObj: ZonePointChoice
  }
}

const byId = (points: DeliveryPoint[] | undefined, id: Code) =>
  points?.find(point => same(point.id, id))

/** A place of the tree, or one of those it is divided into. */
export const pickPoint = (place: DeliveryPoint, part?: DeliveryPoint): PickedPoint =>
  part
    ? { ...part, pid: place.id, sid: part.id, area: `${place.name}-${part.name}` }
    : { ...place, pid: place.id, sid: '', area: place.name }

/** The point that a choice names. One that is divided into others takes no deliveries itself. */
export function findPoint(
  tree: DeliveryPoint[] | undefined,
  { pid, sid }: PointChoice,
): PickedPoint | undefined {
  const place = byId(tree, pid)
  if (!sid) return place && !place.son?.length ? pickPoint(place) : undefined
  const part = byId(place?.son, sid)
  return place && part && pickPoint(place, part)
}

const isSamePoint = (one: PointChoice, other: PointChoice) =>
  same(one.pid, other.pid) && same(one.sid, other.sid)

const usedPoints = () => getData('wmUsedPreAddressList') || []

/** The point with the customer's contact there, as far as it is among those that are known. */
export function withSavedContact(
  point: PickedPoint,
  known: UsedPoint[] = usedPoints(),
  usualGender: Code = '0',
): UsedPoint {
  const used = known.find(entry => isSamePoint(entry, point))
  const { userName = '', phone = '', content = '', addition_text = '' } = used ?? {}
  return { ...point, userName, phone, gender: used?.gender ?? usualGender, content, addition_text }
}

/** Remembers a point and the contact there, in place of what was known of it. */
export function saveUsedPoint(point: UsedPoint) {
  const points = usedPoints()
  const known = points.findIndex(entry => isSamePoint(entry, point))
  points.splice(known < 0 ? points.length : known, 1, point)
  saveData('wmUsedPreAddressList', points)
}

const choices = () => getData('wmCurUsedAddressInfo') || {}

function saveChoice(choice: ZonePointChoice) {
  saveData('wmCurUsedAddressInfo', { ...choices(), [useStore().zone_id]: choice })
}

/** Makes it the point in use in this zone. */
export const setPointInUse = ({ pid, sid, area }: PickedPoint) =>
  saveChoice({ pid, sid, indexPageAddressName: area })

/** Puts back what was in use before a point was scanned. */
export function restorePoint() {
  saveChoice(getData('cacheCurZoneUsedAddressObj') || { pid: '', sid: '' })
  useStore().setIndexPageAddressName()
}

/**
 * The point in use in this zone with the customer's contact there, or nothing. A scanned choice takes
 * its place first, and the customer is asked to confirm it.
 */
export function mixinMatchingPreAddress(kind: string, scanned?: PointChoice) {
  if (kind !== 'wm') return undefined
  const current = choices()[useStore().zone_id]
  const isScanned = Boolean(scanned?.pid || scanned?.sid)
  const choice = isScanned ? scanned : current
  const found = choice && findPoint(useStore().settings.wm_delivery_address, choice)
  if (!found) {
    if (!isScanned && current) saveChoice({ ...current, indexPageAddressName: '' })
    return undefined
  }
  if (isScanned) {
    saveData('cacheCurZoneUsedAddressObj', current ?? '')
    useStore().setShowPreAddressName(true)
  }
  const point = withSavedContact(found)
  saveUsedPoint(point)
  setPointInUse(point)
  return mixinHandleIsOrder(point)
}
