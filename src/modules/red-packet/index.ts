import type { Code, ShareTexts } from '@/store/types'

export interface RedPacketConfig extends ShareTexts {
  /** The picture of the entry on the home. */
  background_image?: string
  page_background_image?: string
  /** 1: only those who have shared the screen may open a packet. */
  is_share_open?: Code
}

export interface RedPacketGroup {
  group_key?: string
  /** The campaign is over. */
  is_end?: boolean | Code
  /** The customer has opened a packet of this group. */
  is_get?: boolean | Code
  get_log?: { get_money: Code } | null
  /** The packets left, and all packets of the group. */
  stocks?: Code
  quantity?: Code
}

/** An opened packet. */
export interface RedPacketLog {
  user?: { avatar_url?: string; nick_name?: string } | null
  /** 1 for the largest amount of the group. */
  is_max?: Code
  get_money: Code
  redPacket?: { min_money?: Code } | null
}

declare module '@/api/replies' {
  interface Replies {
    '/redPacket/config': RedPacketConfig | null
    '/redPacket/processing': RedPacketGroup
    '/redPacket/getRedPacketLogs': RedPacketLog[] | null
    '/redPacket/draw': { group_end?: boolean | Code } | null
  }
  interface BesideData {
    /** How many packets have been opened. */
    '/redPacket/getRedPacketLogs': { count?: Code }
  }
}

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The customer has shared the campaign. Their phone may have ended the app meanwhile. */
    redPacketShared: Record<string, boolean>
  }
}
