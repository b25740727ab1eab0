import type { MiddlewareHandler } from 'hono'
import { getCookie } from 'hono/cookie'

/*
 * The app takes for granted that phone and operator read the same clock on the wall. A visitor may be
 * anywhere, so the demo's page tells its time zone, and the city moves there.
 */

const telling = `<script>document.cookie="timeZone="+Intl.DateTimeFormat().resolvedOptions().timeZone+";path=/;samesite=lax"</script>`

export const tellingTimeZone = (page: Buffer) =>
  Buffer.from(String(page).replace('</title>', `</title>${telling}`))

function isTimeZone(timeZone: string) {
  try {
    return !!new Intl.DateTimeFormat('en', { timeZone })
  } catch {
    return false
  }
}

/** Node has one time zone for the whole process: it is that of whoever asked last. */
export const followTimeZone: MiddlewareHandler = (c, next) => {
  const told = getCookie(c, 'timeZone')
  if (told && told !== process.env.TZ && isTimeZone(told)) process.env.TZ = told
  return next()
}
