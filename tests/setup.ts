import { beginning, shiftDate, timeZone } from './clock'

process.env.TZ = timeZone
shiftDate(Date.parse(beginning) - Date.now())
