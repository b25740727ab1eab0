/*
 * Puts each log call into one redacted entry, prints the redacted payload and sends the entry as a
 * beacon where a log host is set. Options and user are module state; before init, spreading
 * undefined adds nothing, so logging already works.
 */
import { systemService } from '@/settings'
import { redact } from './redact'

interface Options {
  key: string
  appid: string
  version: string
  isLogError: boolean
  kernel: string
  platform: string
}

let options: Options | undefined
let uid: unknown

/** The app's remote log. Logging never blocks and never throws. */
export const vedarava = {
  init(given: Options) {
    options = given
  },
  setGlobalInfo(user: unknown) {
    uid = user
  },
  log(tag: string, payload: unknown) {
    try {
      const entry = redact({ ...options, tag, uid, at: Date.now(), payload })
      console.info('[log]', tag, redact(payload))
      if (systemService.logHost) navigator.sendBeacon(systemService.logHost, entry)
    } catch (error) {
      console.error(error)
    }
  },
}
