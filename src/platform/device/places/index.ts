import type { Point } from '../../map-view/point'
import { showCover } from '../cover'

export interface FoundPlace extends Point {
  name: string
  address: string
}

/** Supplies the places that the picker lists. */
export interface PlaceFinder {
  near(point: Point): Promise<FoundPlace[]>
  search(keyword: string, near?: Point): Promise<FoundPlace[]>
  /** Where the phone is. Only if the customer wants to be found may the phone ask whether it can be located. */
  phone(isSought?: boolean): Promise<Point | undefined>
}

/**
 * Lets the customer choose a place on the map. Resolves with undefined if they cancel. Where `center` is only a
 * guess, nothing is chosen until they are found.
 */
export const chooseLocation = (center: Point | undefined, finder: PlaceFinder, isGuess = false) =>
  showCover<FoundPlace>(() => import('./place-picker.vue'), { center, finder, isGuess })

/** Shows a place on the map, with a link to the phone's map app. */
export const openLocation = (place: Point & { name?: string; address?: string; zoom?: number }) =>
  showCover(() => import('./place-view.vue'), { place })
