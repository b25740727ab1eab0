import type { Call } from '../protocol/call'
import { records } from '../protocol/operator'
import { signedIn, visitor } from '../users/records'

type Kind = 'shops' | 'goods'

const DEMO = 20_001

/** The demo customer's favourites, oldest first: two pages of each kind, with shops in every state. */
const seeds: Record<Kind, number[]> = {
  shops: [1104, 1302, 1201, 1503, 1301, 1010, 1013, 1008, 1207, 1403, 1101, 1006, 1001],
  goods: [
    12010003, 11040001, 15030004, 13020001, 10130003, 10080002, 13010001, 11010003, 17010002,
    10100002, 10020005, 14030003, 10060001, 10010001,
  ],
}

const mark = (kind: Kind, uid: number, id: string | number) => [kind, uid, id].join()

/** What people have marked as a favourite, by kind, uid and id. */
const favourites = records('favourites', () => {
  const kinds = Object.entries(seeds) as [Kind, number[]][]
  return new Set(kinds.flatMap(([kind, ids]) => ids.map(id => mark(kind, DEMO, id))))
})

export const isFavourite = (call: Call, kind: Kind, id: number) =>
  favourites(call.operator).has(mark(kind, visitor(call)?.uid ?? 0, id)) ? 1 : 0

export function changeFavourite(call: Call, kind: Kind, id = '') {
  const marks = favourites(call.operator)
  const own = mark(kind, signedIn(call).uid, id)
  if (call.fields._ === 'remove') marks.delete(own)
  else marks.add(own)
}

/** The customer's own favourites among these records, newest first. */
export function favouritesAmong<T extends { id: number }>(call: Call, kind: Kind, all: T[]) {
  const start = mark(kind, signedIn(call).uid, '')
  return [...favourites(call.operator)]
    .filter(own => own.startsWith(start))
    .flatMap(own => all.find(({ id }) => own === start + id) ?? [])
    .toReversed()
}
