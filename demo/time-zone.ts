import type { MiddlewareHandler } from 'hono'
import { getCookie } from 'hono/cookie'

/*
 * The app takes for granted that phone and operator read the same clock on the wall. A visitor may be
 * anywhere, so the demo's page tells its time zone, and the city moves there.
 */

// The zone's name would take a slow phone a fifth of a second to look up; its offset is at hand.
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

/** Node has one time zone for the whole process: it is that of whoever asked last. */
export const followTimeZone: MiddlewareHandler = (c, next) => {
  const told = parseInt(getCookie(c, 'offset') ?? '')
  if (!isNaN(told) && told !== new Date().getTimezoneOffset()) {
    zones ??= new Map(Intl.supportedValuesOf('timeZone').map(zone => [offsetOf(zone), zone]))
    if (zones.has(told)) process.env.TZ = zones.get(told)
  }
  return next()
}
