// @vitest-environment happy-dom
import { flushPromises, shallowMount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { localGroupGoods, localGroupShops } from '@/api/api-list'
import { screenKey } from '@/platform/stack/hooks'
import { saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import GoodsList from './goods-list.vue'

const yes = (data: unknown) => ({ status: 1, msg: '', data })
const cates = vi.hoisted(() => vi.fn())
vi.mock('@/api/api-list', async original => ({
  ...(await original<object>()),
  localGroupConfig: async () => yes({ show_mode: 'shop' }),
  localGroupCates: cates,
  localGroupShops: vi.fn(async () => yes([])),
  localGroupGoods: vi.fn(async () => yes({ data: [] })),
}))

const hooks = () => ({
  screen: { query: {}, route: {} },
  bottom: new Set(),
  pullDown: new Set(),
  scroll: new Set(),
})

it.each([
  ['the goods of the first kind of shops', yes([{ id: 7, name: '火锅' }]), localGroupGoods, 7],
  ['shops, when there are no kinds', { status: 0, msg: '' }, localGroupShops, 0],
])('lists %s in some editions', async (_, reply, asked, cate_id) => {
  saveData('appId', 'wx1')
  Object.assign(systemService, { quorlenAppIds: ['wx1'] })
  cates.mockResolvedValue(reply)
  vi.clearAllMocks()
  shallowMount(GoodsList, {
    global: { provide: { [screenKey]: hooks() } },
  })
  await flushPromises()
  expect(asked).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ cate_id, page: 1 }))
})
