/*
 * Holds the clubs, members and activities of each operator and answers who belongs where. Roles
 * are looked up among admitted members only, so an applicant who still waits counts as a stranger.
 */
import { refuse, type Call } from '../protocol/call'
import { records } from '../protocol/operator'
import { signedIn } from '../users/records'
import { seededActivities, seededClubs, seededMembers, type Club } from './seed'

export const clubs = records('clubs', seededClubs)
export const members = records('clubMembers', seededMembers)
export const activities = records('clubActivities', seededActivities)

/**
 * Ids arrive as text, so the numeric id is compared as a string. A missing id matches no club and
 * is refused.
 */
export const clubNamed = ({ operator }: Call, id?: string) =>
  clubs(operator).find(club => String(club.id) === id) ?? refuse('社团不存在')

export const membersOf = ({ operator }: Call, { id }: Pick<Club, 'id'>) =>
  members(operator).filter(({ club_id }) => club_id === id)

export const joined = (call: Call, club: Pick<Club, 'id'>) =>
  membersOf(call, club).filter(({ status }) => status === 1)

/** The caller's role in a club, or undefined for a stranger. */
export function roleIn(call: Call, club: Pick<Club, 'id'>) {
  const { uid } = signedIn(call)
  return joined(call, club).find(member => member.uid === uid)?.role
}

/** Ends the call for everybody but the leader and the deputies. */
export function checkManager(call: Call, club: Pick<Club, 'id'>) {
  // Catches undefined for a stranger as well as 0 for an ordinary member.
  if (!roleIn(call, club)) refuse('只有团长和副团长可以操作')
}
