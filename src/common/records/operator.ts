import { ask } from '@/api/service'
import { is } from '@/platform/shape'
import { saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import type { AgencyInfo, Code } from '@/store/types'
import { getAppId } from '../fun/edition'
import { keepOperator } from '../start-up/early'

/** The operator's configuration, which the app loads at start. */
export interface MiniInfo {
  /** 2: the operator's service is not open. */
  status?: Code
  agency?: AgencyInfo | null
  mark?: string
  default_zone_id?: Code
  show_mode?: 'list' | 'hand'
  zone_count?: Code
  show_cooperation?: Code
  qrcode_rule?: 'uid' | 'appid'
  diy_config_id?: Code
  oss_domain?: string
  oss_down_domain?: string
  imgs?: Record<string, string> | null
}

/** An agreement of the operator's own. */
export interface Agreement {
  id: Code
  name: string
}

declare module '@/api/replies' {
  interface Replies {
    '/agency/getMiniInfo': MiniInfo
    /** The contact for customers who want to become partners. */
    '/customer2/getSalesManager': { name?: string; phone?: string; weixin?: string } | null
    '/customer2/getCooperationImgs': { imgs?: string[] | null } | null
    '/customer2/getDiyProtocolList': Agreement[] | null
  }
}

declare module '@/platform/storage' {
  interface Stored {
    zoneListMode: 'list' | 'hand'
    zone_count: Code
    showCooperation: Code
    qrcodeRule: 'uid' | 'appid'
    diyConfigId: Code
    /** Where the operator's pictures are, if not on the build's own host. */
    ossHost: string
    /** The operator's default zone as of the last start. */
    defaultZoneId: Code
    ossDownDomain: string
    miniInfoImgs: Record<string, string>
  }
}

export async function getMiniInfo() {
  const fields = { xcx_appid: getAppId() }
  const reply = await ask('/agency/getMiniInfo', fields, { shape: is.record() })
  const info = reply.data
  if (reply.status === 1 && info) {
    keepOperator(info)
    saveData('ossDownDomain', info.oss_down_domain ?? '')
    saveData('zoneListMode', info.show_mode || 'list')
    saveData('agency', info.agency ?? {})
    saveData('showCooperation', info.show_cooperation ?? '')
    saveData('qrcodeRule', info.qrcode_rule || 'uid')
    saveData('zone_count', info.zone_count ?? '')
    if (!useStore().isHandChangeZone) useStore().setZoneID(info.default_zone_id)
    saveData('miniInfoImgs', info.imgs ?? {})
  }
  return reply
}

/**
 * Review mode is on while an app store is reviewing this very version, and off if the request
 * fails.
 */
export async function getAuditVersion() {
  const fields = { xcx_appid: getAppId() }
  const reply = await ask('/agency/getAuditVersion', fields).catch(() => null)
  useStore().setIsAudit(reply?.status === 1 && String(reply.data) === systemService.appVersion)
}
