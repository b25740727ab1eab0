import { getData } from '../storage'
import type { MessengerPlugin } from '.'
import { openPage } from './frame'

async function ask(name: string, query?: Record<string, string>) {
  const answer = await openPage(name, query)
  if (answer.ok) return answer
  throw Object.assign(new Error(answer.msg || `${name}:fail cancel`), { code: '-2' })
}

/** In a browser, the messenger's web pages open above the app. Payment is not available. */
export const web: Partial<MessengerPlugin> = {
  async login() {
    const { authResult, code = '' } = await ask('login')
    return { authResult, code }
  },
  async phoneNumber() {
    const { code = '' } = await ask('phone', { openid: getData('userInfo').openid ?? '' })
    return { code }
  },
  async share({ to, title, path, image }) {
    // The data URL of a painted picture is too long for a query string.
    const short = image.startsWith('data:')
      ? URL.createObjectURL(await (await fetch(image)).blob())
      : image
    await ask('share', { to, title, path, image: short }).finally(() => URL.revokeObjectURL(short))
  },
  async openMiniProgram({ extraData, ...target }) {
    const data = extraData && { extraData: JSON.stringify(extraData) }
    openPage('mini-program', { ...target, ...data })
  },
  async openServiceChat() {
    openPage('service-chat')
  },
  async openLiveRoom({ roomId }) {
    openPage('live', { room_id: roomId })
  },
}
