import { expect, it } from 'vitest'
import { callOperator } from '../caller'

it('ranks goods of a flash sale at the price for which it sells them', async () => {
  const { ask } = callOperator()
  const ranking = (await ask('/home/getTodayBestProducts', { min_price: 5 })).data
  const onSale = ranking.filter(({ market_type }: { market_type: number }) => market_type === 3)
  expect(onSale).not.toEqual([])
  for (const { id, dump_money } of onSale) {
    const { seckill } = (await ask('/home/getGoodInfo', { _id: id })).data
    expect(seckill).toMatchObject({ in_hour: true, price: Number(dump_money) })
  }
})
