/*
 * Answers the app's red packet calls, turning the customer and the `group_key` field into a group
 * first. Joining, drawing and reading the log share that lookup, so they need a signed-in
 * customer; the config does without one. What a reply says of packets is computed from the group
 * at the time of the call.
 */
import { page, Reply, type Call, type Endpoints } from '../protocol/call'
import { signedIn } from '../users/records'
import { campaign, groupOf, leftIn, open, opened } from './records'

const groupFor = (call: Call) => groupOf(call.operator, signedIn(call).uid, call.fields.group_key)

export default {
  /** Without pictures of the operator's own, the app shows those that it brings. */
  '/redPacket/config': ({ operator }) => ({
    background_image: '',
    page_background_image: '',
    share_title: '我拆到了拼手气红包，剩下的等你来拆！',
    share_image: '/posters/red-packet-card.png',
    share_poster: '/posters/red-packet.png',
    is_share_open: campaign(operator).is_share_open,
  }),

  '/redPacket/processing': call => {
    const group = groupFor(call)
    const own = opened(group).find(({ user_id }) => user_id === signedIn(call).uid)
    return {
      group_key: group.group_key,
      is_end: campaign(call.operator).is_end,
      is_get: Boolean(own),
      get_log: own ?? null,
      stocks: leftIn(group),
      quantity: group.packets.length,
    }
  },

  '/redPacket/getRedPacketLogs': call => {
    const rows = opened(groupFor(call))
    // Counts the opened packets of the whole group, not just the five of a page; unopened ones are
    // in neither.
    return new Reply({ ...page(rows, call, 5).body, count: rows.length })
  },

  '/redPacket/draw': call => ({
    group_end: !open(call.operator, groupFor(call), signedIn(call)),
  }),
} satisfies Endpoints
