import { ref } from 'vue'
import { campaigns } from '@/common/route/campaigns'
import { mixinHandleAppShare } from '@/common/mixin'
import { onShare } from '@/platform/stack/hooks'
import type { Code } from '@/store/types'
import { handleSharePath, type ShareKind, type ShareRecord } from '../handleSharePath'

export { inviteLink } from './invite-link'

type PosterParams = Record<string, Code | undefined>

/** The methods of the poster widget that screens call. */
interface Poster {
  init: (background?: string, kind?: string, params?: PosterParams, reset?: string) => void
  show: () => void
}

/**
 * Everything about sharing a screen. The record is read at each share, so it may still change:
 *
 *     const share = useShare('lucky', () => ({ title, image }))
 *
 *     <QvPoster :ref="share.poster" @app-share="share.send" />
 */
export function useShare(
  kind: ShareKind,
  record: () => ShareRecord | Promise<ShareRecord> = () => ({}),
) {
  const poster = ref<Poster>()
  const codeKind = kind in campaigns ? campaigns[kind as keyof typeof campaigns].code : ''

  onShare(async to =>
    handleSharePath.init(kind, await record(), to === 'friend' ? 'friend' : 'friendsCircle'),
  )
  return {
    poster,
    /** Sends the card to a chat. */
    send: async () => mixinHandleAppShare(handleSharePath.init(kind, await record())),
    /** Opens the sheet that offers the card and the poster. */
    open: () => poster.value?.show(),
    /** Draws the poster. Its QR code is reused unless `reset` is "重置". */
    draw: (background?: string, params?: PosterParams, reset?: '重置') =>
      poster.value?.init(background, codeKind, params, reset),
  }
}
