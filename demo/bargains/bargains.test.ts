/*
 * Plays one bargain through the endpoints, from its opening over the cuts of a friend and the
 * neighbours to its end.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'
import { command } from '../protocol/control'
import { signIn, userOf } from '../users/records'
import { cuts } from './records'

/**
 * Compares whole cents, as 8.8 * 100 is 880.0000000000001 in floating point.
 */
const cents = (amount: string) => Math.round(Number(amount) * 100)

it('takes one cut from each friend, and the cuts add up to the lowest price', async () => {
  const demo = callOperator()
  const me = await demo.signIn()
  const bargain_good_id = cuts(demo.operator).find(({ good }) => good.title === '折叠雨伞')!.good
    .bargain!.id
  const { data } = await demo.ask('/bargain/createOpen', { bargain_good_id }, me)
  const named = { bargain_open_id: data.id }
  const detail = async () => (await demo.ask('/bargain/openDetail', named)).data

  const friend = (openid: string) =>
    signIn(demo.operator, userOf(demo.operator, { openid, nick_name: openid, avatar_url: '' }))
  const cut = async (who: { token?: string }) =>
    (await demo.ask('/bargain/userBargain', named, who)).status

  // The same friend's second cut is refused, and so is the owner's own.
  expect([await cut(friend('a')), await cut(friend('a')), await cut(me)]).toEqual([1, 0, 0])
  for (const clock of [20, 45, 300]) {
    command(demo.operator, { clock })
    const { price, bargain_price, members, good } = await detail()
    const cuts: { bargain_price: string }[] = members
    const sum = cuts.reduce((all, cut) => all + cents(cut.bargain_price), 0)
    // At each moment the single cuts must add up to the total shown, and the starting price less
    // that sum must be the current price.
    expect([sum, cents(good.price) - sum]).toEqual([cents(bargain_price), cents(price)])
  }
  // The last neighbour helps at second 240 and takes all that is left, so a further friend has
  // nothing to cut.
  expect((await detail()).price).toBe('8.80')
  expect(await cut(friend('b'))).toBe(0)
  command(demo.operator, { clock: 3600 })
  expect(await detail()).toMatchObject({ status: 0, price: '8.80', ended_at_timer: 0 })
})
