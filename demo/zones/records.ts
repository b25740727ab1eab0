import { distance, type Position } from '../maps/city'
import { readPosition, writePosition } from '../maps/position'
import { toPosition } from '../maps/streets'
import { USUAL_PER_KILOMETRE } from '../orders/fee-rules'
import type { Call } from '../protocol/call'
import { records } from '../protocol/operator'
import { campusPoints } from './campus-points'

/** How the operator runs a zone. The app gets its parts from different endpoints. */
interface Plan {
  /** Metres around the middle that the zone serves. */
  reach: number
  /** Yuan for each kilometre that the basic delivery fee doesn't cover. */
  per_kilometre: number
  style: { style: string; run_style: string }
  tabs: string[]
  /** What this zone changes in the operator's settings. */
  settings: object
  mini_jump: object
}

const zone = (
  zone_id: number,
  [name, site_name, district]: [name: string, site_name: string, district: string],
  [u, v]: [u: number, v: number],
  plan: Partial<Plan> = {},
) => ({
  zone_id,
  id: zone_id,
  name,
  site_name,
  site_banner: '',
  site_logo: '',
  loading_logo: '',
  is_master: '0',
  province: '江南省',
  city: '云澜市',
  district,
  coordinate: writePosition(toPosition(u, v)),
  show_rider_enter: 1,
  show_business_enter: 1,
  plan: {
    reach: 1900,
    per_kilometre: USUAL_PER_KILOMETRE,
    style: { style: 'default', run_style: 'map' },
    tabs: ['wm', 'run', 'convenience', 'campus', 'user'],
    settings: {},
    mini_jump: {},
    ...plan,
  } satisfies Plan,
})

export type Zone = ReturnType<typeof zone>

export const zones = records('zones', () => [
  {
    ...zone(101, ['澜江区', '云澜老城', '澜江区'], [0, 0], {
      style: { style: 'custom', run_style: 'map' },
    }),
    is_master: '1',
    site_banner: '/banners/old-town.png',
  },
  {
    ...zone(102, ['书院区', '云澜大学城', '书院区'], [2300, 1600], {
      style: { style: 'default', run_style: 'slides' },
      tabs: ['wm', 'run', 'campus', 'club', 'user'],
      settings: {
        force_choice_order_default_address: 1,
        open_order_default_address: 1,
        open_today_promise_contact_order: 1,
        open_run_default_address: 1,
        user_position_type: '2',
        wm_delivery_address: campusPoints,
        run_delivery_address: campusPoints,
      },
    }),
    site_banner: '/banners/university-town.png',
  },
  zone(103, ['柳湾镇', '柳湾镇', '石桥区'], [-900, -2400], {
    per_kilometre: 2,
    tabs: ['wm', 'valet', 'user'],
    settings: {
      group_chat_name: '柳湾街坊互助群',
      group_chat_tags: '拼单,赶集,停水停电早知道',
      group_top_background: '/posters/willow-bay.png',
      group_bottom_background: '/posters/willow-bay-group.png',
    },
  }),
  zone(104, ['石桥区', '石桥新城', '石桥区'], [-2500, -100], {
    mini_jump: {
      notice_content: '石桥新城由兄弟平台“石桥到家”服务，是否前往？',
      force_jump: 0,
      target_app_id: 'wx3c9f50a7be21d846',
      path: '/pages/index/index',
      extra_data: {},
    },
  }),
])

/** A zone as the app gets it. */
export const shown = ({ plan: _, ...zone }: Zone) => zone

export const zoneById = (call: Call, id?: string) =>
  zones(call.operator).find(zone => String(zone.zone_id) === id)

/** The zone in which the caller is; the operator's main zone until one is known. */
export const zoneOf = (call: Call) => zoneById(call, call.zoneId) ?? zones(call.operator)[0]

/** The zone that each phone was in last. */
export const whereabouts = records('whereabouts', (): Record<string, number> => ({}))

/**
 * The zone whose delivery fees apply: the one last reported by /zone/change, which the checkout
 * sets to the shop's zone.
 */
export const chargingZone = (call: Call) =>
  zoneById(call, String(whereabouts(call.operator)[call.device])) ?? zoneOf(call)

export const middleOf = (zone: Zone) => readPosition(zone.coordinate, 'lng,lat')!

/** The zones with their distance from a position, nearest first; `serves` tells whether they deliver there. */
export const zonesAround = (call: Call, position: Position) =>
  zones(call.operator)
    .map(zone => ({ zone, away: distance(middleOf(zone), position) }))
    .toSorted((a, b) => a.away - b.away)
    .map(({ zone, away }) => ({ zone, away, serves: away <= zone.plan.reach }))
