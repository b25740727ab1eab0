import { getData, saveData } from '@/common/fun'
import {
  mixinHandleIsOrder,
  pickPoint,
  saveUsedPoint,
  setPointInUse,
  withSavedContact,
  type PickedPoint,
  type UsedPoint,
} from '@/common/mixin'
import { code, same } from '@/common/values'
import { useStore } from '@/store'
import type { Code, DeliveryPoint, Settings } from '@/store/types'
import { isDivided, type ShownPoint } from './point'

declare module '@/store/types' {
  interface Settings {
    show_order_default_address_fee?: Code
    show_run_default_address_fee?: Code
  }
}

declare module '@/platform/storage' {
  interface Stored {
    /** The points of errands, with the contacts entered there. */
    runDeliveryAddress: ShownPoint[]
    /** The point of the last errand. */
    runComfirmAddressId: Pick<UsedPoint, 'pid' | 'sid'>
  }
}

const everyPoint = (
  tree: DeliveryPoint[] | null | undefined,
  show: (point: PickedPoint) => Omit<ShownPoint, 'son'>,
) =>
  (tree || []).map<ShownPoint>(place => ({
    ...show(pickPoint(place)),
    son: place.son?.map(part => show(pickPoint(place, part))),
  }))

/** The points of takeaway orders, with the contacts that the customer has entered there. */
export const takeawayPoints = (tree?: DeliveryPoint[] | null) =>
  everyPoint(tree, point => withSavedContact(point, undefined, '1'))

/** A part without coordinates takes those of its place. */
const located = (place: DeliveryPoint) => ({
  ...place,
  son: place.son?.map(part => ({ ...part, address_pos: part.address_pos || place.address_pos })),
})

/** The order that a point is wanted for. */
interface WantedFor {
  shop_id?: Code
  /** Unix seconds, 0 for now. */
  time?: Code
}

/** What differs between the points of takeaway orders and those of errands. */
interface PointKind {
  points: (settings: Settings, wanted: WantedFor) => ShownPoint[]
  showsFees: (settings: Settings) => boolean
  /** Saves the contact that was entered for a point. */
  remember: (point: ShownPoint, points: ShownPoint[]) => void
  /** Makes this point the default for the next order. */
  use: (point: UsedPoint) => void
}

export const takeaway: PointKind = {
  points({ wm_delivery_address }, { time, shop_id }) {
    const points = takeawayPoints(wm_delivery_address)
    for (const point of points.flatMap(place => (isDivided(place) ? place.son! : place))) {
      mixinHandleIsOrder(point, time, shop_id)
    }
    return points
  },
  showsFees: ({ show_order_default_address_fee }) => code(show_order_default_address_fee) !== 0,
  remember: saveUsedPoint,
  use(point) {
    setPointInUse(point)
    useStore().setIndexPageAddressName()
  },
}

const savedPlaces = () => getData('runDeliveryAddress') || []

export const errand: PointKind = {
  points({ run_delivery_address }) {
    const known = savedPlaces().flatMap(place => [place, ...(place.son ?? [])])
    const tree = (run_delivery_address || []).map(located)
    return everyPoint(tree, point => withSavedContact(point, known))
  },
  showsFees: ({ show_run_default_address_fee }) => code(show_run_default_address_fee) !== 0,
  remember(_, points) {
    // Each zone has its own places, so the contacts at other places are kept.
    const elsewhere = savedPlaces().filter(({ pid }) => !points.some(place => same(place.pid, pid)))
    saveData('runDeliveryAddress', [...points, ...elsewhere])
  },
  use: ({ pid, sid }) => saveData('runComfirmAddressId', { pid, sid }),
}
