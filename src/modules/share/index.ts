import { shallowReactive, watch } from 'vue'
import { busy, pause } from '@/common/action'
import { unlessEnded, type Loaded } from '@/common/loading'
import { mixinHandleAppShare, pictured } from '@/common/mixin'
import { useVisit } from '@/common/screen'
import { onShare } from '@/platform/stack/hooks'
import type { Code, ShareTexts } from '@/store/types'
import { handleSharePath, type ShareKind, type ShareRecord } from '../handleSharePath'

export { inviteLink } from './invite-link'

interface Poster {
  /** Whether the sheet is open that offers the card and the poster. */
  show: boolean
  /** The operator's picture. Without one, the poster has a picture of its own. */
  background?: string
  /** What the poster's QR code says besides the campaign. */
  items?: Record<string, Code>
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
 *     <QvPoster :share="share" />
 */
export function useShare(
  kind: ShareKind,
  record: () => ShareRecord | Promise<ShareRecord> = () => ({}),
  settings?: Pick<Loaded<unknown>, 'state' | 'retry'>,
) {
  const poster = shallowReactive<Poster>({ show: false })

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
    kind,
    poster,
    /** Sends the card to a chat. */
    send: async () => mixinHandleAppShare(await card()),
    async open() {
      // Without the settings there would be no poster.
      if (settings?.state === 'failed') await busy('加载中...', settings.retry).catch(unlessEnded)
      await ready()
      poster.show = true
    },
    /** Has the poster drawn, before the customer asks for it. */
    draw: (background?: string, items: Poster['items'] = {}) =>
      Object.assign(poster, { background, items }),
  }
}

export type Share = ReturnType<typeof useShare>
