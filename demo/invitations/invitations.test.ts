/*
 * Lets several people log in through an invitation and checks the inviter's list, totals and
 * points against the daily limit on rewards.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { allowLogin } from '../users/messenger'

it('credits each newcomer to whoever invited them, and rewards the first ones of a day', async () => {
  const { ask, signIn, operator } = callOperator()
  const me = await signIn()
  const join = async (name: string, cookie: string) => {
    const person = { openid: name, nick_name: name, avatar_url: '' }
    const json = JSON.stringify(allowLogin(operator, person))
    return { token: (await ask('/login/app', { json }, { cookie })).data.token }
  }
  const points = async (caller = me) =>
    (await ask('/market_exchange_store/userDetail', {}, caller)).data.balance / 1000
  const list = async (page = 1) => (await ask('/market_invite/userList', { page }, me)).data

  expect(await points()).toBe(39)
  // Twelve of the 13 seeded friends brought 5000 each.
  expect((await list()).summary).toEqual({ user_count: 13, sum_reward: 60_000 })
  expect([(await list()).list.data.length, (await list(2)).list.data.length]).toEqual([10, 3])

  const invited = 'invited_by=20001'
  const first = await join('甲', invited)
  expect(await points(first)).toBe(10)
  // The same openid logs in again, so this is no newcomer and mustn't count twice.
  await join('甲', invited)
  for (const name of ['乙', '丙', '丁']) await join(name, invited)
  await join('戊', '')
  await join('己', 'invited_by=404')
  const { summary, list: friends } = await list()
  // Four newcomers make 17 friends, but only three are rewarded: 60,000 + 3 × 5000.
  expect(summary).toEqual({ user_count: 17, sum_reward: 75_000 })
  expect(await points()).toBe(54)
  const rewards = friends.data.map((friend: { reward_money: number }) => friend.reward_money)
  // The newest comes first, so the empty reward belongs to the fourth newcomer of the day.
  expect(rewards.slice(0, 4)).toEqual(['', 5000, 5000, 5000])
  expect(friends.data[0].child_app_user.name).toBe('丁')
})
