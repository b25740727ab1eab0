import { StepEnded } from '@/api/service'
import { showModal } from '@/platform/dialog/dialog'
import { messenger } from '@/platform/messenger'
import { vedarava } from '@/platform/vedarava'

const failure = '微信授权获取手机号失败'

/**
 * Asks the messenger for a one-time code for the customer's phone number. Ends the action if there
 * is none.
 */
export async function askPhoneNumber() {
  const detail = await messenger.phoneNumber()
  if (detail.code) return detail.code
  vedarava.log(failure, detail)
  const content = `${failure}：${JSON.stringify(detail)}`
  await showModal({ title: '提示', content, showCancel: false })
  throw new StepEnded(detail)
}
