import { reactive } from 'vue'
import { latest } from '@/common/loading'
import { getGeoKey } from '@/common/place'
import { useRepeat } from '@/common/screen'
import type { Place, Position } from '@/store/types'

/** The places around a position. With `insists` it asks again each second until there are any. */
export function usePlacesAround({ insists = false } = {}) {
  const asked = latest()
  let position: Position = ''
  const again = useRepeat(1000, () => around.look(position))

  const around = reactive({
    places: [] as Place[],

    async look(location: Position) {
      const isNewest = asked()
      position = location
      again.stop()
      if (!location) return
      const found = await getGeoKey({ location, type: 'area_index_style', isGetList: true })
      if (!isNewest()) return
      if (Array.isArray(found) && found.length) around.places = found
      else if (insists) again.start()
    },
  })

  return around
}
