import { inject, nextTick, onBeforeUnmount, onMounted, shallowRef, type InjectionKey } from 'vue'
import type { Map, Marker } from 'leaflet'
import { placeLabels, type Labelled, type Spot } from './place-labels'

interface Label {
  marker: Marker
  /** The sizes of the marker's picture and of its label, as they are drawn now. */
  measure: () => Pick<Labelled, 'picture' | 'label'>
  put: (spot: Spot) => unknown
}

export const labelsKey: InjectionKey<ReturnType<typeof keepLabels>> = Symbol('labels')

const front = ({ marker }: Label) => marker.options.zIndexOffset ?? 0

/** Finds new spots for the labels of a map whenever it has come to rest. */
export function keepLabels(map: Map) {
  const labels = new Set<Label>()

  async function arrange() {
    // The map tells of its first view before it draws the markers.
    await nextTick()
    const sorted = [...labels].toSorted((one, other) => front(other) - front(one))
    const markers = sorted.map(({ marker, measure }) => {
      const { x, y } = map.latLngToContainerPoint(marker.getLatLng())
      return { x, y, ...measure() }
    })
    const { x: width, y: height } = map.getSize()
    placeLabels(markers, { width, height }).forEach((spot, index) => sorted[index].put(spot))
  }

  map.on('moveend', arrange)
  return { labels, arrange: () => map.whenReady(arrange) }
}

/** The spot of a marker's label. `arrange` finds a new one after a change. */
export function useLabel(marker: Marker, measure: Label['measure']) {
  const { labels, arrange } = inject(labelsKey)!
  const spot = shallowRef<Spot>({ isBelow: false, aside: 0 })
  const label = { marker, measure, put: (found: Spot) => (spot.value = found) }
  onMounted(() => {
    labels.add(label)
    arrange()
  })
  onBeforeUnmount(() => labels.delete(label))
  return { spot, arrange }
}
