import { computed, reactive } from 'vue'
import { asReply, unlessEnded, useRecord } from '@/common/loading'
import { getGeoKey } from '@/common/place'
import { useRepeat } from '@/common/screen'
import type { Position } from '@/store/types'

/** The places around a position. With `insists` it asks again each second until there are any. */
export function usePlacesAround({ insists = false } = {}) {
  const around = useRecord(async (location: Position) => {
    const found =
      location && (await getGeoKey({ location, type: 'area_index_style', isGetList: true }))
    return asReply(Array.isArray(found) && found.length ? found : undefined)
  })
  let position: Position = ''
  const again = useRepeat(1000, () => look(position))

  async function look(location: Position): Promise<void> {
    position = location
    again.stop()
    const found = await around.load(location).catch(unlessEnded)
    if (!found && insists && location && !around.asking) again.start()
  }

  return reactive({ places: computed(() => around.value ?? []), look })
}
