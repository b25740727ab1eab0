import { computed, reactive } from 'vue'
import { unasked } from '@/api/service'
import { asReply, unlessEnded, useRecord } from '@/common/loading'
import { getGeoKey } from '@/common/place'
import { useRepeat } from '@/common/screen'
import type { Position } from '@/store/types'

const attempts = 10

/**
 * The places around a position. It asks again each second until there are any, because a lookup right
 * after another one finds nothing.
 */
export function usePlacesAround() {
  /** A failure is told once, while the app goes on asking. */
  let isTold = false
  const around = useRecord(async (location: Position) => {
    const look = () => getGeoKey({ location, type: 'area_index_style', isGetList: true })
    const found = location && (await (isTold ? unasked(look) : look()))
    isTold ||= found === false
    return asReply(Array.isArray(found) && found.length ? found : undefined)
  })
  let position: Position = ''
  let left = 0
  const again = useRepeat(1000, ask)

  async function ask() {
    again.stop()
    left--
    const found = await around.load(position).catch(unlessEnded)
    if (!found && left && position && !around.asking) again.start()
  }

  function look(location: Position) {
    position = location
    left = attempts
    isTold = false
    return ask()
  }

  return reactive({ places: computed(() => around.value ?? []), look })
}
