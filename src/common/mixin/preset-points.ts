import { getData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code, DeliveryPoint, ZonePointChoice } from '@/store/types'
import { same } from '../values'
import { mixinHandleIsOrder } from './point-limits'

type PointChoice = Pick<ZonePointChoice, 'pid' | 'sid'>

/** A delivery point together with its position in the operator's tree. */
export interface PickedPoint extends DeliveryPoint {
  pid: Code
  sid: Code
  /** The full name: "place-subpoint", or just the place's name. */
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
    /** The delivery point that was in use before a scanned code replaced it. */
    cacheCurZoneUsedAddressObj: ZonePointChoice
  }
}

const byId = (points: DeliveryPoint[] | null | undefined, id: Code) =>
  points?.find(point => same(point.id, id))

/** Picks a top-level place, or its sub-point `part`. Some servers write a name of digits only as a number. */
export const pickPoint = (place: DeliveryPoint, part?: DeliveryPoint): PickedPoint =>
  part
    ? { ...part, pid: place.id, sid: part.id, area: `${place.name}-${part.name}` }
    : { ...place, pid: place.id, sid: '', area: String(place.name ?? '') }

/** Finds a chosen point in the tree. A place that has sub-points can't be chosen itself. */
export function findPoint(
  tree: DeliveryPoint[] | null | undefined,
  { pid, sid }: PointChoice,
): PickedPoint | undefined {
  const place = byId(tree, pid)
  if (!sid) return place && !place.son?.length ? pickPoint(place) : undefined
  const part = byId(place?.son, sid)
  return place && part && pickPoint(place, part)
}

const isSamePoint = (one: PointChoice, other: Partial<PointChoice>) =>
  same(one.pid, other.pid) && same(one.sid, other.sid)

const usedPoints = () => getData('wmUsedPreAddressList') || []

/** Adds the contact details that the customer saved for this point, or blank ones. */
export function withSavedContact(
  point: PickedPoint,
  known: UsedPoint[] = usedPoints(),
  usualGender: Code = '0',
): UsedPoint {
  const used = known.find(entry => isSamePoint(entry, point))
  const { userName = '', phone = '', content = '', addition_text = '' } = used ?? {}
  return { ...point, userName, phone, gender: used?.gender ?? usualGender, content, addition_text }
}

/** Saves a point with its contact details, replacing any earlier entry for that point. */
export function saveUsedPoint(point: UsedPoint) {
  const points = usedPoints()
  const known = points.findIndex(entry => isSamePoint(entry, point))
  points.splice(known < 0 ? points.length : known, 1, point)
  saveData('wmUsedPreAddressList', points)
}

/** Changes the contact of a point that is saved already; any other point stays unsaved. */
export function changeSavedContact(
  point: Partial<PointChoice>,
  contact: Omit<UsedPoint, keyof PickedPoint>,
) {
  const used = usedPoints().find(entry => isSamePoint(entry, point))
  if (used) saveUsedPoint({ ...used, ...contact })
}

const choices = () => getData('wmCurUsedAddressInfo') || {}

function saveChoice(choice: ZonePointChoice) {
  saveData('wmCurUsedAddressInfo', { ...choices(), [useStore().zone_id]: choice })
}

export const setPointInUse = ({ pid, sid, area }: PickedPoint) =>
  saveChoice({ pid, sid, indexPageAddressName: area })

/** Restores the delivery point that was in use before a code was scanned. */
export function restorePoint() {
  saveChoice(getData('cacheCurZoneUsedAddressObj') || { pid: '', sid: '' })
  useStore().setIndexPageAddressName()
}

/**
 * Returns this zone's current delivery point with the customer's contact details, if there is one.
 * A `scanned` point replaces the current one first, and the customer is asked to confirm it.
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
