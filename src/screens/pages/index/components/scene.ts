import { saveData } from '@/common/fun'
import type { QueryOf } from '@/common/route'
import { decode, withoutBadIds } from '@/platform/stack/url'
import { useStore } from '@/store'

/** "key=value" pairs joined by "&", escaped as a whole. */
function parse(scene = '') {
  const pairs = decode(scene)
    .split('&')
    .map(pair => pair.split('='))
  return Object.fromEntries(pairs.filter(([key]) => key).map(([key, value = '']) => [key, value]))
}

/** What a scanned code brings along. It goes with every request for the home's layout. */
export function readScene({ scene, is_share }: QueryOf<'/pages/index/index'>) {
  const parameters = withoutBadIds(parse(scene))
  const namesLayout = Number(parameters.diy_config_id) > 0
  if (!is_share && namesLayout) useStore().setIsHandChangeZone(false)
  saveData('zarvoSceneInfo', is_share || namesLayout ? parameters : {})
}
