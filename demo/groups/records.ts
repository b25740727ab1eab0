import type { Good } from '../shops/catalogue'

/** The surcharge, in cents, for completing a group at once without waiting for others to join. */
export const AT_ONCE = 200

export interface Member {
  user_id: number
  user: { nick_name: string; avatar_url: string }
  /** The places taken, one for each piece. */
  good_quantity: number
  /** The neighbours' joining is planned ahead. */
  joined_at: number
}

/** Where and when the orders of a group are delivered, if all go to whoever opened it. */
export interface Leader {
  name: string
  phone: string
  address: string
  position: string
  promise_time: number
  preinstall_address_id: number
}

export interface Group {
  id: number
  good: Good
  people_count: number
  price: number
  ended_at: number
  members: Member[]
  leader?: Leader
  /** When its opener paid for completing it at once. */
  completed_at?: number
}

const placesTaken = (members: Member[]) =>
  members.reduce((taken, { good_quantity }) => taken + good_quantity, 0)

/** Who had joined by then, in their order. Whoever finds too few places left doesn't join. */
export function membersAt({ members, people_count, ended_at }: Group, now: number) {
  let free = people_count
  return members
    .filter(({ joined_at }) => joined_at <= Math.min(now, ended_at))
    .toSorted((one, other) => one.joined_at - other.joined_at)
    .filter(({ good_quantity }) => {
      const fits = good_quantity <= free
      if (fits) free -= good_quantity
      return fits
    })
}

/** When the group was complete; undefined while it isn't. */
export function completedAt(group: Group, now: number) {
  if (group.completed_at) return group.completed_at
  const joined = membersAt(group, now)
  if (placesTaken(joined) === group.people_count) return joined.at(-1)!.joined_at
  return group.good.groupon?.fail_mode && now >= group.ended_at ? group.ended_at : undefined
}

export const isOpen = (group: Group, now: number) =>
  now < group.ended_at && completedAt(group, now) === undefined

/** Whether so many places can still be taken. */
export const admits = (group: Group, places: number, now: number) =>
  isOpen(group, now) && placesTaken(membersAt(group, now)) + places <= group.people_count

/** The app's codes for a group that runs, is complete, or has failed. */
function statusOf(group: Group, now: number) {
  if (completedAt(group, now) !== undefined) return 2
  return now < group.ended_at ? 1 : 3
}

/** An open group as the app gets it. */
export function groupShown(group: Group, now: number) {
  const { id, people_count, price, good, leader } = group
  const members = membersAt(group, now)
  return {
    id,
    good_id: good.id,
    good: { id: good.id, title: good.title, image: good.image, price: good.price },
    status: statusOf(group, now),
    people_count,
    good_quantity: placesTaken(members),
    price,
    ended_at_timer: Math.max(0, group.ended_at - now),
    members: members.map(({ joined_at: _, ...member }, place) => ({
      ...member,
      is_head: place ? '0' : '1',
    })),
    leader_address_info: leader,
  }
}
