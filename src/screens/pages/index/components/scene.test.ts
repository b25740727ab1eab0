/*
 * Checks which parameters readScene stores from a code, and whether the mark of a zone changed by
 * hand survives. Each row holds a query, the stored parameters and the mark afterwards.
 */
import { expect, it } from 'vitest'
import { getData } from '@/platform/storage'
import type { Query } from '@/platform/stack/url'
import { useStore } from '@/store'
import { readScene } from './scene'

const scene = (text: string) => encodeURIComponent(text)

it.each<[string, Query, object, boolean]>([
  [
    'a layout of its own',
    { scene: scene('diy_config_id=7&from=door') },
    { diy_config_id: '7', from: 'door' },
    false,
  ],
  ['no layout', { scene: scene('diy_config_id=0&from=door') }, {}, true],
  [
    'no layout, but shared',
    { scene: scene('diy_config_id=0'), is_share: 'true' },
    { diy_config_id: '0' },
    true,
  ],
  ['a stray sign', { scene: 'diy_config_id=7&rate=5%' }, { diy_config_id: '7', rate: '5%' }, false],
  ['nothing', {}, {}, true],
])('keeps what a code with %s brings', (_, query, kept, keepsZone) => {
  // Set before each row, so a false afterwards can only come from readScene. A shared link keeps
  // the mark and its parameters, even with layout 0.
  useStore().setIsHandChangeZone(true)
  readScene(query)
  expect(getData('zarvoSceneInfo')).toEqual(kept)
  expect(useStore().isHandChangeZone).toBe(keepsZone)
})
