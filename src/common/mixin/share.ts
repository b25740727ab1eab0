import { messenger } from '@/platform/messenger'
import type { ShareCard } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import { handleOssImage } from '../fun/images'
import { tips } from '../fun/messages'

/** A card without a picture of its own shows that of the invitations. */
export const pictured = <Card extends ShareCard>(card: Card) => ({
  ...card,
  imageUrl: card.imageUrl || handleOssImage('/fixed/buyer/pullNew/pullNew1.png'),
})

/** Sends a card to a chat of the messenger. */
export const mixinHandleAppShare = (card: ShareCard) => messenger.share(pictured(card), 'friend')

export const mixinGoLiveRoom = (roomId: Code) =>
  messenger.openLiveRoom(roomId).catch(() => tips('直播间打开失败'))

export const mixinGetRoomStatus = messenger.liveRoomStatus
