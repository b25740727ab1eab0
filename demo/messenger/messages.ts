/**
 * What the messenger's pages tell the app. The app opens a page in a full-screen frame
 * (`/messenger/login?origin=…`) and hears one `Answer` from it by `window` "message".
 *
 * | page          | query                             | answer, besides `ok`              |
 * | ------------- | --------------------------------- | --------------------------------- |
 * | /login        |                                   | `authResult`                      |
 * | /phone        | `openid` (when logged in)         | `code`                            |
 * | /share        | `title`, `image`, `path`          |                                   |
 * | /mini-program | `account`, `path`                 | `msg`, `amount` when it was to pay |
 * | /alipay       | `payInfo`                         | `msg`, `amount`                   |
 * | /service-chat | `title`                           |                                   |
 * | /live         | `room_id`, `title`                |                                   |
 *
 * `ok` is false when the person cancelled or went back. `origin` is the app's own origin and may be
 * left out when the app comes from the same server.
 */
export interface Answer {
  source: 'messenger'
  ok: boolean
  /** Goes to the operator as `json` = `{"authResult": …}`. */
  authResult?: AuthResult
  /** Works once. */
  code?: string
  msg?: string
  /** Yuan. */
  amount?: number
}

export interface AuthResult {
  access_token: string
  openid: string
}

/** What `payInfo` holds as JSON text, in the mini-program's path and behind a payment code. */
export interface Payment {
  zone_id?: string | number
  kind: string
  orderInfo: Record<string, unknown>
}

/** The picture of everybody who has chosen none. */
export const noPicture = '/fixed/buyer/user/avatar.png'
