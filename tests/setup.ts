/*
 * Sets the process's time zone first, then calls `beginAfternoon`.
 */
import { beginAfternoon, timeZone } from './clock'

process.env.TZ = timeZone
beginAfternoon()
