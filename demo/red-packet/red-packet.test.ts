/*
 * Plays one group of six packets to its end against a fresh operator. The first customer joins
 * without a key and receives one, and the friends pass that key to enter the same group. Draws and
 * the moved clock use up the packets until a friend finds none. The log is read last, when all six
 * are open.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import type { HeldCoupon } from '../coupons/records'
import { command } from '../protocol/control'
import { signIn, userOf } from '../users/records'

it('lets friends open the packets of one group, each of them once', async () => {
  const { ask, signIn: enter, operator } = callOperator()
  const me = await enter()
  const join = async (who: typeof me, group_key = '') =>
    (await ask('/redPacket/processing', { group_key }, who)).data
  const own = await join(me)
  expect(own).toMatchObject({ is_get: false, is_end: false, stocks: 4, quantity: 6 })
  const { group_key } = own
  const draw = (who: typeof me) => ask('/redPacket/draw', { group_key }, who)

  expect((await draw(me)).data).toEqual({ group_end: false })
  expect((await draw(me)).msg).toContain('已经拆过')
  const { get_log, stocks } = await join(me, group_key)
  // The refused second draw took no packet: 4 less one is 3.
  expect(stocks).toBe(3)
  const { data: wallet } = await ask('/coupon/getUserUnUsedCouponsV2', {}, me)
  const won = wallet.filter(({ name }: HeldCoupon) => name === '拼手气红包')
  expect(won.map(({ money }: HeldCoupon) => money)).toEqual([get_log.get_money])

  command(operator, { clock: 600 })
  const people = ['a', 'b'].map(name => {
    const person = { openid: name, nick_name: name, avatar_url: '' }
    return signIn(operator, userOf(operator, person))
  })
  const friends = people.map(({ token }) => ({ token }))
  // Two more packets went during the 600 seconds without a draw from here: 3 became 1.
  expect(await join(friends[0], group_key)).toMatchObject({ group_key, is_get: false, stocks: 1 })
  expect((await draw(friends[0])).data).toEqual({ group_end: false })
  expect((await draw(friends[1])).data).toEqual({ group_end: true })
  expect((await join(friends[1])).group_key).not.toBe(group_key)
  const { data, per, count } = (await ask(
    '/redPacket/getRedPacketLogs',
    { group_key, page: 2 },
    me,
  )) as Awaited<ReturnType<typeof ask>> & { count: number }
  // Page 2 holds the sixth row, after five on page 1, while the count covers both pages.
  expect([data.length, per, count]).toEqual([1, 5, 6])
})
