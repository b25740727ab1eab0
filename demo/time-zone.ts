import { AsyncLocalStorage } from 'node:async_hooks'
import type { MiddlewareHandler } from 'hono'
import { parse } from 'hono/utils/cookie'

/*
 * The app assumes that the phone and the operator share a time zone. A visitor may be anywhere, so
 * the page reports its time zone in a cookie, and each request is answered by the caller's clock.
 */

// The offset is sent because looking up the zone's name takes a slow phone about 200 ms.
const telling = `<script>document.cookie="offset="+new Date().getTimezoneOffset()+";path=/;samesite=lax"</script>`

export const tellingTimeZone = (page: Buffer) =>
  Buffer.from(String(page).replace('</title>', `</title>${telling}`))

/** Minutes behind UTC, as `getTimezoneOffset` counts them. */
const callerOffset = new AsyncLocalStorage<number>()

/** Does what a caller has asked for by the caller's clock, which their cookies tell. */
export function byClockOf<T>(cookies: string | undefined, act: () => T) {
  const told = parseInt(parse(cookies ?? '').offset)
  return isNaN(told) ? act() : callerOffset.run(told, act)
}

export const followTimeZone: MiddlewareHandler = (c, next) =>
  byClockOf(c.req.header('cookie'), next)

/** Seconds behind UTC. Who has told nothing is taken to be where this machine is. */
const behind = (time: number) =>
  60 * (callerOffset.getStore() ?? new Date(time * 1000).getTimezoneOffset())

/** What the caller's calendar and clock show at a time, to be read with the methods for UTC. */
export const localDate = (time: number) => new Date((time - behind(time)) * 1000)

/** The time at which the caller's calendar and clock show a date, given as `Date.UTC` counts it. */
export const timeOf = (date: number) => date / 1000 + behind(date / 1000)

/** The beginning of the caller's day, and with hours and minutes a time of that day. */
export const timeOfDay = (time: number, hours = 0, minutes = 0, seconds = 0) =>
  timeOf(localDate(time).setUTCHours(hours, minutes, seconds, 0))

/** Such as "15:10". */
export const clockAt = (time: number) => localDate(time).toISOString().slice(11, 16)
