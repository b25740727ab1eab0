import { runMode } from '@/platform/run-mode'
import { getData } from '@/platform/storage'
import { systemService } from '@/settings'
import { getCCHeader } from './cc-header'
import { serverTime } from './server-clock'
import { encrypt, type Fields } from './signJiami'

export interface RequestOptions {
  isToken?: boolean
  /** Overrides the current zone for this request. */
  zone_id?: string | number
  apiHeader?: '/api' | '/guest' | '/index'
}

/** The headers and the signed form fields of a request. */
export function getCommonParams(
  fields: Fields,
  extraHeaders: Record<string, string> = {},
  { isToken = true, zone_id }: RequestOptions = {},
) {
  const timestamp = serverTime()
  const headerParams: Record<string, string> = {
    ...extraHeaders,
    'content-type': 'application/x-www-form-urlencoded',
    'VY-Version': systemService.appVersion,
    'VY-Source': '0',
    'VY-Provider': String(getData('provider')),
    'KT-Zone': String(zone_id || getData('zone_id')),
    uSign: getCCHeader(String(timestamp)),
  }
  if (isToken) headerParams['VY-Token'] = getData('userInfo').token ?? ''

  const postDataParams: Fields = {
    ...fields,
    mark: getData('auth_id'),
    app_id: getData('appId'),
    timestamp,
    _dnu: getData('dnu'),
  }
  postDataParams.sign = encrypt('', postDataParams, systemService.version)
  return { headerParams, postDataParams }
}

export const apiHost = () => (runMode.IS_BETA ? systemService.apiHostBeta : systemService.apiHost)
