import { post } from '@/api/service'
import { maybe, quiet } from '@/api/shapes'
import type { Fields } from '@/api/signJiami'
import { saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import type { Code, SpecialSetting } from '@/store/types'
import { latest } from '../loading/latest'
import { isOne, same } from '../values'
import { complete, isMissing } from './defaults'

declare module '@/api/replies' {
  interface Replies {
    '/home/getSpecialSetting': SpecialSetting | null
    '/market_invite/getConfig': InviteConfig | null
  }
}

declare module '@/platform/storage' {
  interface Stored {
    share_title: string
    share_img: string
  }
}

const switches = {
  isInvite: 'open_market_invite',
  isPartner: 'open_market_partner',
  isSign: 'open_market_sign_in',
  isMonthCard: 'open_market_month_card',
  isRecharge: 'open_market_member_store_value',
  isExchange: 'open_market_exchange',
  isRedPacket: 'open_market_red_packet',
  isCollectZan: 'open_market_collect_zan',
  isBargain: 'open_bargain',
} as const

const begin = latest()

/** The operator's marketing switches. A refusal turns everything off. */
export async function getSpecialSetting() {
  const isNewest = begin()
  const options = { repeats: true, shape: maybe() }
  const reply = await post('/home/getSpecialSetting', { diy_type: 'mod_open' }, options)
  // A reply that was overtaken may be for the zone that the customer has left.
  if (!isNewest()) return
  const setting = reply.data || {}
  for (const [flag, field] of Object.entries(switches)) {
    const isOn = Boolean(setting[field]) && !same(setting[field], 0)
    systemService[flag as keyof typeof switches] = reply.status === 1 && isOn
  }
  useStore().setSpecialSetting(
    complete(setting, { custom_recharge_name: '储值', custom_recharge_unit: '元' }, isMissing),
  )
  if (systemService.isInvite) await getMarketInviteConfig()
  else saveShareTexts()
}

const saveShareTexts = (title = '', image = '') => {
  saveData('share_title', title)
  saveData('share_img', image)
}

interface InviteConfig {
  status?: Code
  share_title?: string
  share_img?: string
  poster?: string
  background_img?: string
}

/** The running invitation campaign gives the home's share card its title and picture. */
export async function getMarketInviteConfig(params?: Fields) {
  const reply = await post('/market_invite/getConfig', params, { shape: quiet(maybe()) })
  if (isOne(reply.data?.status)) saveShareTexts(reply.data?.share_title, reply.data?.share_img)
  else saveShareTexts()
  return reply
}
