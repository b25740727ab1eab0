import type { Code } from '@/store/types'

/** A shop's live stream, which the messenger's player shows. */
export interface LiveRoom {
  room_id: Code
  /** The cover. */
  bg_img?: string
  shop?: { name?: string; image_url?: string } | null
}

declare module '@/api/replies' {
  interface Replies {
    '/miniLive/getLiveStreamingRoom': LiveRoom[] | null
  }
}
