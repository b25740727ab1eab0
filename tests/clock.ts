/**
 * Shops close, goods have their hours and days end. So that none of it depends on when and where the
 * tests run, they begin on the same Tuesday afternoon in Shanghai, and the clock runs on from there.
 */
export const timeZone = 'Asia/Shanghai'
const beginning = '2026-06-09T15:10:00+08:00'

const machineDate = Date

export function beginAfternoon() {
  globalThis.Date = machineDate
  shiftDate(Date.parse(beginning) - Date.now())
}

/** Sets `Date` and leaves the timers alone. It is sent to the browser too, so it needs nothing around it. */
export function shiftDate(milliseconds: number) {
  const Real = Date
  const now = () => Real.now() + milliseconds
  globalThis.Date = new Proxy(Real, {
    construct: (_, given, kind) => Reflect.construct(Real, given.length ? given : [now()], kind),
    get: (_, key) => (key === 'now' ? now : Reflect.get(Real, key)),
  })
}

/** By how much the clock of this process differs from the machine's. */
export const shift = () => Date.now() - Math.round(performance.timeOrigin + performance.now())
