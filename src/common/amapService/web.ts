/*
 * Turns addresses into positions and positions into addresses through AMap, and sums up the area
 * of a position for a switch of location. The lookups share one request helper and hand their
 * promise to `tell`, which also serves the optional callback. `switchLocation` builds on the
 * lookup without a toast, and resolves with its own status and message.
 */
import { showToast } from '@/platform/dialog/dialog'
import { systemService } from '@/settings'
import type { Position } from '@/store/types'
import { ask, tell, type Answered } from '../map-service'
import { known, type Geocode, type Regeocode } from './answers'

/** These calls use the app's own key, so they work before the operator's key has loaded. */

interface Geocodes {
  status: string
  geocodes?: Geocode[]
}

interface Reverse {
  status: string
  regeocode?: Regeocode
  errMsg?: string
}

const get = <T>(path: string, query: Record<string, string>) =>
  ask<T>(systemService.amapHost + path, { key: systemService.amapWebKey, ...query })

const locate = (location: Position) => get<Reverse>('/v3/geocode/regeo', { location })

/**
 * The toast shows JSON text, such as {"errMsg":"request:fail TypeError: offline"}.
 */
const showError = (error: unknown) => showToast(JSON.stringify({ errMsg: 'request:fail ' + error }))

/** Looks up the position of an address. */
export const getGeocodegeo = (address: string, answered?: Answered<Geocodes>) =>
  tell(get<Geocodes>('/v3/geocode/geo', { address }), answered, showError)

/** Looks up the address of a position. */
export const getDetailAddress = (location: Position, answered?: Answered<Reverse>) =>
  tell(locate(location), answered, showError)

/** Like `getDetailAddress`, but shows no toast on failure. */
export const getLocationInfo = (location: Position, answered?: Answered<Reverse>) =>
  tell(locate(location), answered)

async function areaOf(location: Position) {
  if (!location) return { status: 0, msg: '坐标有误' }
  // A failed lookup gives no answer here, and then there is no area either.
  const answer = await getLocationInfo(location)
  if (!answer) return undefined
  const { status, errMsg, regeocode } = answer
  // The status comes as text, so "0" has to be converted before it is compared.
  if (Number(status) === 0) return { status: 0, msg: '高德定位失败:' + errMsg }
  // Without an address component, each part below becomes an empty text instead of throwing.
  const { towncode, province, city, district, township } = regeocode?.addressComponent ?? {}
  return {
    status: 1,
    msg: '切换成功',
    data: {
      towncode: known(towncode),
      province: known(province),
      city: known(city),
      district: known(district),
      township: known(township),
      formatted_address: known(regeocode?.formatted_address),
      location,
    },
  }
}

/**
 * A refusal by AMap resolves as well, with status 0 and no `data`, so callers must look at the
 * status first.
 */
export const switchLocation = (
  location: Position,
  answered?: Answered<NonNullable<Awaited<ReturnType<typeof areaOf>>>>,
) => tell(areaOf(location), answered)
