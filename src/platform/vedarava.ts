import { systemService } from '@/settings'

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

const send = (entry: object) => {
  if (!systemService.logHost) return
  navigator.sendBeacon(systemService.logHost, JSON.stringify({ ...options, ...entry }))
}

/** Keeps the app's own records of what went wrong. Nobody waits for it, and it never fails. */
export const vedarava = {
  init(given: Options) {
    options = given
  },
  setGlobalInfo(user: unknown) {
    uid = user
  },
  log(tag: string, payload: unknown) {
    console.info('[log]', tag, payload)
    try {
      send({ tag, uid, at: Date.now(), payload })
    } catch (error) {
      console.error(error)
    }
  },
}
