import type { MiddlewareHandler } from 'hono'
import { getCookie } from 'hono/cookie'

/*
 * The app assumes that the phone and the operator share a time zone. A visitor may be anywhere, so
 * the page reports its time zone in a cookie and the demo adopts it.
 */

// The offset is sent because looking up the zone's name takes a slow phone about 200 ms.
const telling = `<script>document.cookie="offset="+new Date().getTimezoneOffset()+";path=/;samesite=lax"</script>`

export const tellingTimeZone = (page: Buffer) =>
  Buffer.from(String(page).replace('</title>', `</title>${telling}`))

/** Minutes behind UTC, as `getTimezoneOffset` counts them. */
function offsetOf(timeZone: string) {
  const format = new Intl.DateTimeFormat('en', { timeZone, timeZoneName: 'longOffset' })
  const [, sign, hours = 0, minutes = 0] = /GMT(.)?(\d+)?:?(\d+)?/.exec(format.format(new Date()))!
  return (sign === '+' ? -1 : 1) * (Number(hours) * 60 + Number(minutes))
}

let zones: Map<number, string> | undefined

/** Node has one time zone per process, so the latest caller's time zone applies to everybody. */
export const followTimeZone: MiddlewareHandler = (c, next) => {
  const told = parseInt(getCookie(c, 'offset') ?? '')
  if (!isNaN(told) && told !== new Date().getTimezoneOffset()) {
    zones ??= new Map(Intl.supportedValuesOf('timeZone').map(zone => [offsetOf(zone), zone]))
    if (zones.has(told)) process.env.TZ = zones.get(told)
  }
  return next()
}
