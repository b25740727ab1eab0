/*
 * Asks the operator's server which zone serves a position, and sends the stored administrative
 * area along.
 */
import { ask } from '@/api/service'
import { maybe, quiet } from '@/api/reading'
import { is } from '@/platform/shape'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import type { Code, Position } from '@/store/types'
import { same } from '../values'

interface ZoneThere {
  zone_id?: Code
  zone_ids?: Code[] | null
}

declare module '@/api/replies' {
  interface Replies {
    '/customer2/getAddress': ZoneThere | null
  }
}

/** The zone that serves a position, or 0. If several do, the customer's current zone is preferred. */
export async function getAddressNew(position: Position): Promise<Code> {
  if (!position) return 0
  const [longitude, latitude] = position.split(',')
  // The area comes from storage and is not derived from `position`, so it has to be stored before
  // this call.
  const { city, district, township, towncode, keyType } = getData('getAddressParams')
  // An empty city is still sent; only an undefined one leaves the area out. The name of the town
  // code field tells the server which service's code it gets.
  const fields = {
    longitude,
    latitude,
    ...(city !== undefined && {
      city,
      district,
      township,
      [keyType === 'qq' ? 'towncode_qq' : 'towncode']: towncode,
    }),
  }
  const shape = quiet(maybe({ zone_ids: is.optional(is.list()) }))
  const reply = await ask('/customer2/getAddress', fields, { shape })
  if (reply.status !== 1) return 0
  const { zone_id, zone_ids } = reply.data ?? {}
  const present = useStore().zone_id
  // If zones 3 and 5 serve the position and the customer is in 5, the result is 5. A customer in
  // zone 7 gets `zone_id` instead.
  return zone_ids?.some(id => same(id, present)) ? present : zone_id || 0
}
