/*
 * Answers the demo server's requests about zones, regions, settings and map keys. Each handler
 * gets the call, finds a zone by id or position through `records`, and sends it without its
 * `plan`. Only a zone change and a visit request store something: the first in `whereabouts` and
 * perhaps the user, the second in `visits`.
 */
import { readPosition } from '../maps/position'
import { changesOf } from '../modes'
import { refuse, type Call, type Endpoints } from '../protocol/call'
import { records } from '../protocol/operator'
import { signedIn, visitor } from '../users/records'
import { regionsUnder } from './regions'
import { shown, whereabouts, zoneById, zones, zonesAround } from './records'
import { groupCardOf, settingsOf } from './settings'

const visits = records('visits', () => [] as object[])

/**
 * Metres. A zone that doesn't serve the place is still offered as nearby below this distance.
 */
const NEARBY = 12_000

const mapKeys = {
  qq: 'DEMO0-DEMO0-DEMO0-DEMO0-DEMO0-DEMO0',
  amap: '00000000000000000000000000000003',
}

const listed = ({ operator, fields: { search = '' } }: Call) =>
  zones(operator)
    .filter(({ name, site_name }) => (name + site_name).includes(search))
    .map(shown)

/** The zones around a position, or none if the position is missing or invalid. */
function around(call: Call, text?: string) {
  const position = readPosition(text, 'lng,lat')
  return position ? zonesAround(call, position) : []
}

export default {
  '/user/getZoneList': listed,
  '/customer2/getZoneListA': listed,

  '/customer2/getPositioning': call => {
    const near = around(call, call.fields.position)
    // `near` is sorted by distance, so where zones overlap the nearest serving one wins.
    const serving = near.find(({ serves }) => serves)
    return {
      zone_info: serving ? shown(serving.zone) : {},
      near_zone_info: near
        .filter(({ serves, away }) => !serves && away < NEARBY)
        .map(({ zone }) => shown(zone)),
      first_zone_info: shown(zones(call.operator)[0]),
    }
  },

  '/customer2/getAddress': call => {
    const { longitude, latitude } = call.fields
    const ids = around(call, `${longitude},${latitude}`)
      .filter(({ serves }) => serves)
      .map(({ zone }) => zone.zone_id)
    // The first id is the nearest zone's; 0 means that none serves the place.
    return { zone_id: ids[0] ?? 0, zone_ids: ids }
  },

  '/user/getZoneInfo': call => {
    const zone = zoneById(call, call.fields.zone_id) ?? refuse('该区域不存在')
    return { zones: shown(zone), diy_page_style: zone.plan.style }
  },

  '/zone/change': call => {
    const zone = zoneById(call, call.fields.zone_id) ?? refuse('该区域不存在')
    const user = visitor(call)
    // `settingsOf` reads the same `zone_id` field, so the rule of the zone being entered decides
    // whether it becomes the user's home.
    if (user && !settingsOf(call).open_zone_visit_apply) user.zone_id = zone.zone_id
    const last = whereabouts(call.operator)
    // Compared before `last` is overwritten. Entering 104 gives its jump notice; reporting 104
    // again from the same device gives `{}`.
    const arrives = last[call.device] !== zone.zone_id
    last[call.device] = zone.zone_id
    return { zone_id: zone.zone_id, mini_jump: arrives ? zone.plan.mini_jump : {} }
  },

  '/zone/visit_apply': call => {
    const { remarks, new_zone, images = '' } = call.fields
    const { uid } = signedIn(call)
    if (!remarks) refuse('请填写申请理由')
    if (!zoneById(call, new_zone)) refuse('该区域不存在')
    visits(call.operator).push({ uid, remarks, new_zone, images, at: call.operator.now() })
  },

  '/zone/getZoneByPid': ({ fields }) => regionsUnder(fields.pid),

  '/customer/getSettings': settingsOf,
  '/customer2/getChatGroupInfo': call => {
    signedIn(call)
    return groupCardOf(call)
  },
  '/agency/getOrderPreinstallAddresses': call => settingsOf(call).wm_delivery_address,

  /** Which map service finds addresses; a caller may ask for one of the two. */
  '/agency/getGeoKey': ({ fields, mode }) => {
    // The caller's type goes before the mode's, and anything but 'amap' ends as 'qq'.
    const type = (fields.type || changesOf(mode).maps) === 'amap' ? 'amap' : 'qq'
    return { type, key: mapKeys[type], amap_key: mapKeys.amap }
  },
} satisfies Endpoints
