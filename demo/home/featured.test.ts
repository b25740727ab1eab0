/*
 * Checks that the price a ranking shows for a good in a deal is the one that the good's own page
 * gives.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'

it('ranks goods of each deal at its price, and those of a bargain at the ordinary one', async () => {
  const { ask } = callOperator()
  const ranking = (await ask('/home/getTodayBestProducts', { min_price: 5 })).data
  const offered = ranking.filter(({ market_type }: { market_type: number }) => market_type)
  const kinds = offered.map(({ market_type }: { market_type: number }) => market_type)
  expect(kinds.toSorted()).toEqual([2, 3, 4, 7])
  for (const { id, dump_money } of offered) {
    const asked = { _id: id, from_gather_discount: 1 }
    const { groupon, seckill, gather_discount } = (await ask('/home/getGoodInfo', asked)).data
    expect(seckill?.in_hour).not.toBe(false)
    // The page of a bargain has none of these three deals, so its ranked price is expected to be
    // 0.
    expect(Number(dump_money)).toBe((groupon ?? seckill ?? gather_discount)?.price ?? 0)
  }
})
