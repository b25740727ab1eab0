import { getData } from '@/platform/storage'

/** Seconds by which the server's clock is ahead of the phone's. */
export const clockOffset = () => Number(getData('differenceTime')) || 0

/**
 * The server's current time in Unix seconds. A phone's clock may be hours off, so whatever is over,
 * open or on offer at a certain time is judged by this one.
 */
export const serverTime = () => Math.floor(Date.now() / 1000) + clockOffset()

export const serverDate = () => new Date(serverTime() * 1000)

/** Tells one day from another: since midnight, "tomorrow" is today. */
export const today = () => serverDate().toDateString()
