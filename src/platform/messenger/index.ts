import { registerPlugin } from '@capacitor/core'
import { editionTable, systemService } from '@/settings'
import { showToast } from '../dialog/dialog'
import type { ShareCard } from '../stack/stack'
import { web } from './web'

/** The prepaid order, as the phone's payment wants it. */
export interface PaymentFields {
  orderInfo: string
  timeStamp: string
  nonceStr: string
  package: string
  signType: string
  paySign: string
}

/**
 * What the phone's half does; `web` stands in for it in a browser. A failed call rejects with a `code`:
 * "-8" where the messenger is not installed, "UNAVAILABLE" where it doesn't answer, "-2" where the
 * customer cancelled. A call that opens the messenger and expects nothing back is done once it is open.
 * Cards and mini-programs are always those of the release edition.
 */
export interface MessengerPlugin {
  login(): Promise<{ authResult: unknown }>
  phoneNumber(): Promise<{ code: string }>
  share(card: {
    to: 'friend' | 'timeline'
    title: string
    path: string
    image: string
    account: string
    webUrl: string
  }): Promise<void>
  openMiniProgram(target: { account: string; path: string }): Promise<void>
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

function notShared({ code }: { code?: string | number }) {
  const reason = String(code)
  if (reason !== '-2')
    showToast(reason === '-8' ? '客户端未安装，请安装微信后再试' : '分享失败，请稍后重试')
  return false
}

/** The messenger beside the app: the same calls on a phone and in a browser. */
export const messenger = {
  /** The customer's authorisation, for the operator's server. */
  login: async () => (await settle(plugin.login())).authResult,

  /** A one-time code for the customer's phone number; none when they would not give it. */
  phoneNumber: (): Promise<{ code?: string; errMsg?: string }> =>
    plugin.phoneNumber().catch(({ message }) => ({ errMsg: message })),

  /** Says whether the card was sent, and tells the customer of a failure that wasn't their choice. */
  share: ({ title = '', path, query, imageUrl = '' }: ShareCard, to: 'friend' | 'timeline') =>
    plugin
      .share({
        to,
        title,
        path: query ? `${path}?${query}` : path,
        image: imageUrl,
        account: ownAccount(),
        webUrl: systemService.shareFallbackWebUrl,
      })
      .then(() => true, notShared),

  openMiniProgram: (path: string, account = ownAccount()) =>
    settle(plugin.openMiniProgram({ account, path })),

  requestPayment: (fields: PaymentFields) => settle(plugin.requestPayment(fields)),

  serviceChat: (corpId: string, link: string) => settle(plugin.openServiceChat({ corpId, link })),

  openLiveRoom: (roomId: string | number) =>
    settle(plugin.openLiveRoom({ plugin: systemService.liveRoomPluginId, roomId: String(roomId) })),

  /** 0 when the messenger doesn't know the room, 106 where there is nobody to ask. */
  liveRoomStatus: (roomId: string | number) =>
    plugin.liveRoomStatus({ roomId: String(roomId) }).then(
      ({ status }) => status,
      ({ code }) => (code === 'UNIMPLEMENTED' ? 106 : 0),
    ),
}

const ownAccount = () => editionTable[systemService.appUid]?.wxOriginalId ?? ''
