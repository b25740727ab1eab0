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

/** The point that a choice names. One that is divided into others takes no deliveries itself. */
export function findPoint(
  tree: DeliveryPoint[] | undefined,
  { pid, sid }: PointChoice,
): PickedPoint | undefined {
  const parent = byId(tree, pid)
  if (!parent) return undefined
  if (!sid) {
    const isDivided = Boolean(parent.son?.length)
    return isDivided ? undefined : { ...parent, pid: parent.id, sid: '', area: parent.name }
  }
  const child = byId(parent.son, sid)
  return child && { ...child, pid: parent.id, sid: child.id, area: `${parent.name}-${child.name}` }
}

const isSamePoint = (one: PointChoice, other: PointChoice) =>
  same(one.pid, other.pid) && same(one.sid, other.sid)

/** The point with the contact that the customer has entered for it. */
export function withSavedContact(point: PickedPoint): UsedPoint {
  const used = (getData('wmUsedPreAddressList') || []).find(entry => isSamePoint(entry, point))
  const { userName = '', phone = '', gender = '0', content = '', addition_text = '' } = used ?? {}
  return { ...point, userName, phone, gender, content, addition_text }
}

/** Remembers a point and the contact there, in place of what was known of it. */
export function saveUsedPoint(point: UsedPoint) {
  const points = getData('wmUsedPreAddressList') || []
  const known = points.findIndex(entry => isSamePoint(entry, point))
  points.splice(known < 0 ? points.length : known, 1, point)
  saveData('wmUsedPreAddressList', points)
}

const choices = () => getData('wmCurUsedAddressInfo') || {}

function saveChoice(choice: ZonePointChoice) {
  saveData('wmCurUsedAddressInfo', { ...choices(), [getData('zone_id')]: choice })
}

/** Makes it the point in use in this zone. */
export const setPointInUse = ({ pid, sid, area }: PickedPoint) =>
  saveChoice({ pid, sid, indexPageAddressName: area })

/**
 * The point in use in this zone with the customer's contact there, or nothing. A scanned choice takes
 * its place first, and the customer is asked to confirm it.
 */
export function mixinMatchingPreAddress(kind: string, scanned?: PointChoice) {
  if (kind !== 'wm') return undefined
  const current = choices()[getData('zone_id')]
  const isScanned = Boolean(scanned?.pid || scanned?.sid)
  const choice = isScanned ? scanned : current
  const found = choice && findPoint(getData('settings').wm_delivery_address, choice)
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
