import { apiZoneChange, wechatPublisherSetting, type MiniJump } from '@/api/api-list'
import { events } from '@/platform/events'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import { goZoneList } from '../fun'
import { offerMiniJump } from '../zone/mini-jump'
import { updateUserLocation } from '../place'
import { getSettings, getSpecialSetting } from '../records'
import { same } from '../values'

/** Screens wait for `eGotoZone` at the end, so a failed request must not stop the later steps. */
export async function afterZoneChange() {
  const reply = await apiZoneChange().catch(() => undefined)
  if (reply?.status === 1) handleForcedJumpMiniApp(reply.data?.mini_jump)

  const { settings, zone_id } = useStore()
  const isSameZone = same(settings.zone_id, zone_id)
  if (isSameZone && Date.now() - Number(getData('changeZoneTime')) <= 3000) {
    console.error('3秒内请求相同的区域配置多次,不给频繁请求')
    setTimeout(updateUserLocation, 1000)
  } else {
    await getSettings({}, true, 'changeZoneInfo').catch(() => {})
  }
  await wechatPublisherSetting().catch(() => {})
  getSpecialSetting().catch(() => {})
  events.emit('eGotoZone')
}

async function handleForcedJumpMiniApp(jump?: MiniJump | null) {
  if ((await offerMiniJump(jump)) === false) goZoneList('redirectTo')
}
