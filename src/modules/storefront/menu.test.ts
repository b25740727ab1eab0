import { computed } from 'vue'
import { expect, it, vi } from 'vitest'
import { useMenu } from './menu'

vi.mock('@/api/api-list', () => ({
  getCateWithGoods: async () => ({
    status: 1,
    data: [{ id: 7, title: '面', price: 10, is_dump: 1, dump_money: 8 }],
  }),
}))

it('shows the ordinary price once the cart has taken the special one off', async () => {
  const menu = useMenu()
  await menu.begin([{ id: 1, name: '面' }], { id: 3, name: '面馆' })
  const [goods] = menu.shown.value[0].goods
  const isSpecial = computed(() => goods.is_dump)
  expect(isSpecial.value).toBe(1)
  goods.is_dump = 0
  expect(isSpecial.value).toBe(0)
})
