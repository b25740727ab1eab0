import { saveData } from '@/common/fun'
import type { QueryOf } from '@/common/route'
import { decode, withoutBadIds } from '@/platform/stack/url'
import { useStore } from '@/store'

/** Parses "key=value" pairs that are joined by "&" and URL-encoded as a whole. */
function parse(scene = '') {
  const pairs = decode(scene)
    .split('&')
    .map(pair => pair.split('='))
  return Object.fromEntries(pairs.filter(([key]) => key).map(([key, value = '']) => [key, value]))
}

/**
 * Stores the parameters of a scanned code, which are sent with every request for the home layout.
 */
export function readScene({ scene, is_share }: QueryOf<'/pages/index/index'>) {
  const parameters = withoutBadIds(parse(scene))
  const namesLayout = Number(parameters.diy_config_id) > 0
  if (!is_share && namesLayout) useStore().setIsHandChangeZone(false)
  saveData('zarvoSceneInfo', is_share || namesLayout ? parameters : {})
}
