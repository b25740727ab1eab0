/*
 * Keeps the driver applications of each operator in a list that starts empty.
 */
import type { Call } from '../protocol/call'
import { records } from '../protocol/operator'

interface DriverApplication {
  uid: number
  created_at: number
  fields: Call['fields']
}

export const driverApplications = records('driverApplications', () => [] as DriverApplication[])
