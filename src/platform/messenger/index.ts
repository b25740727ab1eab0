import { registerPlugin } from '@capacitor/core'
import { editionTable, systemService } from '@/settings'
import { showToast } from '../dialog/dialog'
import type { ShareCard } from '../stack/stack'
import { web } from './web'

/** The prepaid order, in the form that the native payment call takes. */
export interface PaymentFields {
  orderInfo: string
  timeStamp: string
  nonceStr: string
  package: string
  signType: string
  paySign: string
}

/**
 * The native plugin; `web` stands in for it in a browser. A failed call rejects with a `code`: "-8"
 * if the messenger is not installed, "UNAVAILABLE" if it doesn't answer, "-2" if the customer
 * cancelled. A call that only opens the messenger resolves once it is open. Cards and mini-programs
 * always use the release edition. When a mini-program opens the app, the plugin loads the address
 * `/?scene=1037&extraData=…#/…` with the data as JSON and the path of the screen.
 */
export interface MessengerPlugin {
  /** `code` is a one-time code that tells the operator's server who the person is. */
  login(): Promise<{ authResult: unknown; code: string }>
  phoneNumber(): Promise<{ code: string }>
  share(card: {
    to: 'friend' | 'timeline'
    title: string
    path: string
    image: string
    account: string
    webUrl: string
  }): Promise<void>
  /** `account` is the mini-program's original id or its app id. */
  openMiniProgram(target: {
    account: string
    path: string
    extraData?: Record<string, unknown>
  }): Promise<void>
  requestPayment(fields: PaymentFields): Promise<void>
  openServiceChat(chat: { corpId: string; link: string }): Promise<void>
  openLiveRoom(room: { plugin: string; roomId: string }): Promise<void>
  liveRoomStatus(room: { roomId: string }): Promise<{ status: number }>
}

const plugin = registerPlugin<MessengerPlugin>('Messenger', { web })

export class MessengerError extends Error {
  constructor(
    readonly code: string,
    message: string,
  ) {
    super(message)
  }

  toJSON() {
    return { code: this.code, errMsg: this.message }
  }
}

const settle = <T>(call: Promise<T>) =>
  call.catch(({ code = '', message = '' }) => {
    throw new MessengerError(String(code), message)
  })

/** What the code "-8" means to the customer. */
export const notInstalled = '客户端未安装，请安装微信后再试'

function notShared({ code }: { code?: string | number }) {
  const reason = String(code)
  if (reason !== '-2') showToast(reason === '-8' ? notInstalled : '分享失败，请稍后重试')
  return false
}

/** The calls to the messenger app, which are the same on a phone and in a browser. */
export const messenger = {
  /** Returns the customer's authorisation, which the operator's server takes to sign them in. */
  login: async () => (await settle(plugin.login())).authResult,

  loginCode: async () => (await settle(plugin.login())).code,

  /** Returns a one-time code for the customer's phone number, or `errMsg` if they refuse. */
  phoneNumber: (): Promise<{ code?: string; errMsg?: string }> =>
    plugin.phoneNumber().catch(({ message }) => ({ errMsg: message })),

  /** Returns whether the card was sent. Any failure other than cancelling shows a toast. */
  share: ({ title, path, query, imageUrl }: ShareCard, to: 'friend' | 'timeline') =>
    plugin
      .share({
        to,
        // An operator without share texts may send null.
        title: title || '',
        path: query ? `${path}?${query}` : path,
        image: imageUrl || '',
        account: ownAccount(),
        webUrl: systemService.shareFallbackWebUrl,
      })
      .then(() => true, notShared),

  openMiniProgram: (path: string, account = ownAccount(), extraData?: Record<string, unknown>) =>
    settle(plugin.openMiniProgram({ account, path, extraData })),

  requestPayment: (fields: PaymentFields) => settle(plugin.requestPayment(fields)),

  serviceChat: (corpId: string, link: string) => settle(plugin.openServiceChat({ corpId, link })),

  openLiveRoom: (roomId: string | number) =>
    settle(plugin.openLiveRoom({ plugin: systemService.liveRoomPluginId, roomId: String(roomId) })),

  /** Returns 0 if the messenger doesn't know the room, and 106 if the platform lacks this call. */
  liveRoomStatus: (roomId: string | number) =>
    plugin.liveRoomStatus({ roomId: String(roomId) }).then(
      ({ status }) => status,
      ({ code }) => (code === 'UNIMPLEMENTED' ? 106 : 0),
    ),
}

const ownAccount = () => editionTable[systemService.appUid]?.wxOriginalId ?? ''
