/**
 * What the messenger's pages tell the app. The app opens a page in a full-screen iframe
 * (`/messenger/login?origin=…`), which sends it one `Answer` with `postMessage`.
 *
 * | page          | query                             | answer, besides `ok`              |
 * | ------------- | --------------------------------- | --------------------------------- |
 * | /login        |                                   | `authResult`, `code`              |
 * | /phone        | `openid` (when logged in)         | `code`                            |
 * | /share        | `title`, `image`, `path`          |                                   |
 * | /mini-program | `account`, `path`, `extraData`    | `msg`, `amount` when it was to pay |
 * | /alipay       | `payInfo`                         | `msg`, `amount`                   |
 * | /service-chat | `title`                           |                                   |
 * | /live         | `room_id`                         |                                   |
 *
 * `ok` is false when the person cancelled or went back. `origin` is the app's own origin and may be
 * left out when the app comes from the same server.
 */
export interface Answer {
  source: 'messenger'
  ok: boolean
  /** Goes to the operator as `json` = `{"authResult": …}`. */
  authResult?: AuthResult
  /** A one-time code for the login or for the phone number. */
  code?: string
  msg?: string
  /** Yuan. */
  amount?: number
}

export interface AuthResult {
  access_token: string
  openid: string
}

/** The content of the `payInfo` JSON, which a mini-program path or a payment QR code carries. */
export interface Payment {
  zone_id?: string | number
  kind: string
  orderInfo: Record<string, unknown>
}

/** The default avatar. */
export const noPicture = '/fixed/buyer/user/avatar.png'
