/*
 * Keeps who has invited whom. `creditInvitation` adds a newcomer to the list that `friendsOf`
 * reads, and passes the reward on to the points and the growth value of the inviter.
 */
import { growBy } from '../levels/tasks'
import { addPoints } from '../points/records'
import { isSameDay, records, type Operator } from '../protocol/operator'
import { users, type User } from '../users/records'
import { invitedBefore, REWARD, REWARDED_A_DAY } from './seed'

/** A customer whom another one has brought along. */
interface Friend {
  id: number
  inviter: number
  child_app_user: { name: string; avatar: string }
  /** In thousandths of a point; empty if there was none. */
  reward_money: number | ''
  time: number
}

const DAY = 86_400

export const campaign = records('invitations', () => ({
  status: 1,
  share_title: '我在云澜生活点外卖，送你一个新人红包',
  share_img: '/fixed/buyer/pullNew/card.png',
  poster: '/fixed/buyer/pullNew/poster.png',
  background_img: '/fixed/buyer/pullNew/cover.png',
}))

/** The newest first. */
const friends = records('invitedFriends', operator => {
  const [{ uid }] = users(operator)
  // Ids fall from 13 to 1, so the next friend, numbered by length, gets 14.
  return invitedBefore.map(({ name, daysAgo, reward }, index): Friend => ({
    id: invitedBefore.length - index,
    inviter: uid,
    child_app_user: { name, avatar: `/avatars/${name}.png` },
    reward_money: reward || '',
    time: operator.now() - daysAgo * DAY,
  }))
})

export const friendsOf = (operator: Operator, uid: number) =>
  friends(operator).filter(({ inviter }) => inviter === uid)

/** Credits a newcomer to whoever has invited them. */
export function creditInvitation(operator: Operator, newcomer: User, invitedBy: string) {
  // Compared as text, so an empty or malformed id simply finds nobody.
  const inviter = users(operator).find(({ uid }) => String(uid) === invitedBy)
  if (!inviter || inviter === newcomer || !campaign(operator).status) return
  const now = operator.now()
  // Counted before the newcomer is added: the third finds two and is rewarded, the fourth finds
  // three and isn't.
  const ofToday = friendsOf(operator, inviter.uid).filter(({ time }) => isSameDay(time, now))
  const isRewarded = ofToday.length < REWARDED_A_DAY
  friends(operator).unshift({
    id: friends(operator).length + 1,
    inviter: inviter.uid,
    child_app_user: { name: newcomer.nick_name, avatar: newcomer.avatar_url },
    reward_money: isRewarded ? REWARD : '',
    time: now,
  })
  if (isRewarded) addPoints(operator, inviter.uid, REWARD, '邀请新用户')
  // Outside the condition above: an invitation counts towards growth even when it earns no points.
  growBy(operator, inviter.uid, 'invite')
}
