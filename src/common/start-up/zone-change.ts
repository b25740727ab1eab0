import { apiZoneChange, wechatPublisherSetting, type MiniJump } from '@/api/api-list'
import { unasked } from '@/api/service'
import { showModal, showToast } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { messenger, notInstalled, type MessengerError } from '@/platform/messenger'
import { top } from '@/platform/stack/stack'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import { goZoneList } from '../fun'
import { dataOf } from '../loading'
import { latest } from '../loading/latest'
import { updateUserLocation } from '../place'
import { getSettings, getSpecialSetting, renewSettings } from '../records'
import { isOne, same } from '../values'

const begun = latest()

/** Screens wait for `eGotoZone` at the end, so a failed request must not stop the later steps. */
export async function afterZoneChange() {
  const isNewest = begun()
  const reply = await apiZoneChange()
  if (!isNewest()) return
  const opens = offerMiniJump(dataOf(reply)?.mini_jump)

  const { settings, zone_id } = useStore()
  const isSameZone = same(settings.zone_id, zone_id)
  if (isSameZone && Date.now() - Number(getData('changeZoneTime')) <= 3000) {
    console.error('3秒内请求相同的区域配置多次,不给频繁请求')
    setTimeout(updateUserLocation, 1000)
  } else if (isSameZone) {
    unasked(renewSettings).catch(() => {})
  } else {
    await getSettings({}, true, 'changeZoneInfo').catch(() => {})
  }
  unasked(wechatPublisherSetting).catch(() => {})
  unasked(getSpecialSetting).catch(() => {})
  events.emit('eGotoZone', { opens })
}

/** The screens where a customer chooses a zone go on by themselves. */
const isChoosing = () => top.value?.route.path.startsWith('/pagesCommon/zone-list-')

/** Opens the other app. Returns whether that succeeded. */
const opened = ({ target_app_id, path, extra_data }: MiniJump) =>
  messenger.openMiniProgram(path ?? '', target_app_id ?? '', extra_data ?? {}).then(
    () => true,
    ({ code }: MessengerError) => {
      showToast(code === '-8' ? notInstalled : '跳转微信报错')
      return false
    },
  )

/**
 * Offers to open another of the operator's apps if that one serves the zone. Resolves with false if
 * the customer must go there, but can't.
 */
async function offerMiniJump(jump?: MiniJump | null) {
  if (!jump || !Object.keys(jump).length) return true
  const isForced = isOne(jump.force_jump)
  const { confirm } = await showModal({
    title: '提示',
    content: jump.notice_content,
    showCancel: !isForced,
  })
  if (confirm && (await opened(jump))) return true
  if (confirm && isForced) return false
  if (!isChoosing()) goZoneList('redirectTo')
  return true
}
