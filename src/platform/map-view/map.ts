import { inject, type InjectionKey } from 'vue'
import type { LatLngTuple, Map } from 'leaflet'
import type { Point } from './point'

export const mapKey: InjectionKey<Map> = Symbol('map')

/** The map that a marker or a line is drawn on. */
export function useMap() {
  const map = inject(mapKey)
  if (!map) throw new Error('Markers and lines belong in a MapView')
  return map
}

export const at = ({ longitude, latitude }: Point): LatLngTuple => [latitude, longitude]
