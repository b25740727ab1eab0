/*
 * Asks the server for zones, either the operator's whole list or one zone by id. The list comes
 * from one of three endpoints, picked by the stored list mode and the store's audit flag. Their
 * two reply shapes are reduced to one array, which replaces the list in the store. The lookup by
 * id leaves the store alone and only tells "no such zone" from "no answer".
 */
import { getZoneInfo } from '@/api/api-list'
import { maybe, quiet, rows, zoneId } from '@/api/reading'
import { ask, type PostOptions } from '@/api/service'
import type { Fields } from '@/api/signJiami'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code, ZoneInfo, ZoneListItem } from '@/store/types'

/** What the server finds around a position. */
export interface ZonesByPosition {
  zone_info?: ZoneListItem | null
  near_zone_info?: ZoneListItem[] | null
  first_zone_info?: ZoneListItem | null
}

declare module '@/api/replies' {
  interface Replies {
    '/user/getZoneList': ZoneListItem[] | null
    '/customer2/getZoneListA': ZoneListItem[] | null
    '/customer2/getPositioning': ZonesByPosition | null
    '/user/getZoneInfo': {
      zones?: ZoneInfo | null
      diy_page_style?: ZoneInfo['diy_page_style'] | null
    } | null
  }
}

const zonesAround = maybe({ zone_info: maybe({ zone_id: zoneId }), near_zone_info: rows })

/** Loads the operator's zones into the store. The mode "zone-list-2" returns the reply's whole data. */
export async function getZoneList(
  params: Fields,
  mode: 'zone-list-2',
): Promise<ZonesByPosition | undefined>
export async function getZoneList(params?: Fields): Promise<ZoneListItem[] | undefined>
export async function getZoneList(
  params: Fields = {},
  mode?: 'zone-list-2',
): Promise<ZonesByPosition | ZoneListItem[] | undefined> {
  const store = useStore()
  const byPosition = getData('zoneListMode') === 'hand'
  const zone_id = store.userInfo.zone_id || store.zone_id
  const path = byPosition
    ? '/customer2/getPositioning'
    : store.isAudit
      ? '/customer2/getZoneListA'
      : '/user/getZoneList'
  const fields = {
    ...params,
    position: getData('userLocation'),
    isAudit: store.isAudit ? 1 : 0,
    isApp: 1,
    ...(zone_id && { zone_id }),
  }
  const reply = await ask(path, fields, { shape: quiet(byPosition ? zonesAround : rows) })
  if (reply.status !== 1) return undefined
  // A reply that succeeds without data counts as empty, so the store's list is cleared and doesn't
  // keep the zones of an earlier call. A refused reply has returned above and leaves that list as
  // it was.
  const data = reply.data ?? (byPosition ? {} : [])
  const { zone_info } = data as ZonesByPosition
  // By position the list holds one zone at most: a `zone_info` without an id gives an empty list,
  // and `near_zone_info` never enters it. Callers see the near zones only through the
  // "zone-list-2" mode.
  const list = byPosition ? (zone_info?.zone_id ? [zone_info] : []) : (data as ZoneListItem[])
  store.setZoneList(list)
  return mode === 'zone-list-2' ? data : list
}

/** Fetches a zone's record. Returns null if the operator gives none, and undefined if the request fails. */
export async function findZone(
  zone_id: Code,
  options?: PostOptions,
): Promise<ZoneInfo | null | undefined> {
  // A rejected request becomes undefined here, so callers need no catch of their own. A refusal by
  // status is an answer and gives null below.
  const reply = await getZoneInfo({ zone_id }, options).catch(() => undefined)
  if (!reply) return undefined
  if (reply.status !== 1 || !reply.data?.zones?.zone_id) return null
  return { ...reply.data.zones, diy_page_style: reply.data.diy_page_style }
}
