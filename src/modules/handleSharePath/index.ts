import { getData, handleOssImage } from '@/common/fun'
import { runMode } from '@/platform/run-mode'
import type { ShareCard } from '@/platform/stack/stack'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { kinds, type Draft, type ShareKind, type ShareRecord } from './kinds'

export type { ShareKind, ShareRecord }

interface ShareInfo extends ShareCard {
  min_price?: Code
}

/** Beta builds add the sharer's id to the title, so that testers can check invitations. */
function signed(title: string | undefined, uid: Code = '') {
  if (!runMode.IS_BETA) return title
  return title ? `${title}（邀请人UID：${uid}）` : `邀请人UID：${uid}`
}

/**
 * Builds the share card of a screen. Its query opens the sharer's zone and credits them with the
 * invitation. A card for a friend has the query in `path`; other cards have it in `query`.
 */
function init(kind: ShareKind, record: ShareRecord = {}, mode = 'friend'): ShareInfo {
  const { uid } = useStore().userInfo
  const { path, query, title, image, ...rest }: Draft = kinds[kind](record)
  const items = {
    auth_id: getData('auth_id'),
    zone_id: useStore().knownZone.id,
    is_share: true,
    market_invite_uid: uid,
    ...query,
  }
  const text = Object.entries(items)
    .map(([key, value]) => `${key}=${value ?? ''}`)
    .join('&')
  const card = { ...rest, title: signed(title, uid), imageUrl: handleOssImage(image, 'large') }
  return mode === 'friend' ? { ...card, path: `${path}?${text}` } : { ...card, path, query: text }
}

export const handleSharePath = { init }
