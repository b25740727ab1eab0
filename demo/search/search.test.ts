/*
 * Guards the link between suggestions and stock: each word offered, by the endpoint or by the
 * search component of the home page, has to find goods.
 */
import { expect, it } from 'vitest'
import { callOperator } from '../caller'

it('finds goods for every word that it suggests, and under the name of their category', async () => {
  const { ask } = callOperator()
  const words = (await ask('/home/getHotKeywords')).data as { value: string }[]
  const { components } = (await ask('/user/getDiyInfo')).data.order
  const { value } = components.find(
    ({ component }: { component: string }) => component === 'search',
  )
  // Passing the title as message makes a failure name its word.
  for (const { value: title } of [...words, ...value.list, { value: '汉堡' }])
    expect((await ask('/home/searchGoods', { title })).data, title).not.toEqual([])
})
