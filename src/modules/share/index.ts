import { ref, watch } from 'vue'
import { busy, pause } from '@/common/action'
import { unlessEnded, type Loaded } from '@/common/loading'
import { campaignPages } from '@/common/route/campaigns'
import { mixinHandleAppShare, pictured } from '@/common/mixin'
import { useVisit } from '@/common/screen'
import { onShare } from '@/platform/stack/hooks'
import type { Code, ShareTexts } from '@/store/types'
import { handleSharePath, type ShareKind, type ShareRecord } from '../handleSharePath'

export { inviteLink } from './invite-link'

type PosterParams = Record<string, Code | undefined>

/** The methods of the poster widget that screens call. */
interface Poster {
  init: (background?: string, kind?: string, params?: PosterParams, reset?: string) => void
  show: () => void
}

/** The title and the picture that the operator has set for a campaign's card. */
export const cardOf = (campaign?: ShareTexts | null) => ({
  title: campaign?.share_title,
  image: campaign?.share_image,
})

/**
 * Everything about sharing a screen. The record is read at each share, so it may still change. A
 * share that comes before `settings` waits for them, or it would go without its title and picture:
 *
 *     const share = useShare('lucky', () => cardOf(settings.value), settings)
 *
 *     <QvPoster :ref="share.poster" @app-share="share.send" />
 */
export function useShare(
  kind: ShareKind,
  record: () => ShareRecord | Promise<ShareRecord> = () => ({}),
  settings?: Pick<Loaded<unknown>, 'state' | 'retry'>,
) {
  const poster = ref<Poster>()
  const codeKind =
    kind in campaignPages ? campaignPages[kind as keyof typeof campaignPages].code : ''

  const visit = useVisit()
  const isLoading = () => settings?.state === 'loading'
  const loaded = new Promise<void>(resolve => watch(isLoading, () => resolve()))

  async function ready() {
    if (isLoading()) await busy('加载中...', () => visit(Promise.race([loaded, pause(5000)])))
  }
  async function card(mode?: string) {
    await ready()
    return handleSharePath.init(kind, await record(), mode)
  }

  onShare(async to => pictured(await card(to === 'friend' ? 'friend' : 'friendsCircle')))
  return {
    poster,
    /** Sends the card to a chat. */
    send: async () => mixinHandleAppShare(await card()),
    /** Opens the sheet that offers the card and the poster. */
    async open() {
      // Without the settings there would be no poster.
      if (settings?.state === 'failed') await busy('加载中...', settings.retry).catch(unlessEnded)
      await ready()
      poster.value?.show()
    },
    /** Draws the poster. Its QR code is reused unless `reset` is "重置". */
    draw: (background?: string, params?: PosterParams, reset?: '重置') =>
      poster.value?.init(background, codeKind, params, reset),
  }
}
