import { ask, StepEnded, unasked } from '@/api/service'
import { maybe, quiet } from '@/api/reading'
import type { Fields } from '@/api/signJiami'
import { is } from '@/platform/shape'
import { saveData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code, SpecialSetting } from '@/store/types'
import { isOne, same } from '../values'
import { complete } from './defaults'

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

const usualNames: SpecialSetting = {
  custom_balance_name: '余额',
  custom_recharge_name: '储值',
  custom_recharge_unit: '元',
}

/** The zone whose switches are known. */
let knownFor: Code | undefined

/** The request on its way, and its zone. All who ask meanwhile get the same answer. */
let underWay: { zone: Code; answer: Promise<void> } | undefined

/** The operator's marketing switches. Those of the zone that are known stay until others have come. */
export function getSpecialSetting() {
  const { zone_id: zone } = useStore()
  if (!underWay || !same(underWay.zone, zone)) {
    const answer = load(zone).finally(() => underWay === own && (underWay = undefined))
    const own = { zone, answer }
    underWay = own
  }
  return underWay.answer
}

async function load(zone: Code) {
  const options = { repeats: true, shape: maybe() }
  const reply = await ask('/home/getSpecialSetting', { diy_type: 'mod_open' }, options)
  const store = useStore()
  // The customer may have left that zone.
  if (!same(zone, store.zone_id)) return
  const hasCome = reply.status === 1
  if (hasCome || !same(knownFor, zone))
    store.setSpecialSetting(complete((hasCome && reply.data) || {}, usualNames, is.nothing))
  if (!hasCome) throw new StepEnded(reply)
  knownFor = zone
  if (store.offers.isInvite) await unasked(getMarketInviteConfig)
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
  const reply = await ask('/market_invite/getConfig', params, { shape: quiet(maybe()) })
  if (isOne(reply.data?.status)) saveShareTexts(reply.data?.share_title, reply.data?.share_img)
  else saveShareTexts()
  return reply
}
