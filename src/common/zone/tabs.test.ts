/*
 * Runs getDiyNav with the store and a replaced screen stack, to check which tab ends up open,
 * which title the bar shows and which services count as offered. The lists are passed in as
 * promises, so a test decides itself when one arrives and whether it is missing. Storage and store
 * are emptied before each test, but the route in `top` carries over from one to the next, so a
 * test that looks at the open tab sets it first.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { clearData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import { keep } from '@/store/fixture'
import type { TabBarItem } from '@/store/types'
import { getDiyNav } from './tabs'

/**
 * Vitest lifts vi.mock above the imports, so the object that its factory hands out has to be made
 * in vi.hoisted to exist by then.
 */
const top = vi.hoisted(() => ({ value: { route: { path: '', isTab: true } } }))

vi.mock('@/platform/stack/stack', () => ({
  top,
  switchTab: (path: string) => (top.value.route = { path, isTab: true }),
}))

const store = useStore()
const [home, errands, board, shop] = [
  '/pages/index/index',
  '/pages/tabbar/rider-index',
  '/pages/tabbar/social-index',
  '/pages/shop/shop',
]

const config = [
  { field_name: 'diypage1', url: null },
  { field_name: 'run', title: '跑腿' },
  { field_name: 'wm', title: '外卖' },
] as TabBarItem[]

beforeEach(() => {
  clearData()
  store.$reset()
})

// With a null url, diypage1 gets no router, so errands, the second entry, is the first tab to lead
// to.
it.each([
  ['the home at the start', home, { isOnLaunch: true }, errands],
  ['the home opened by a link', home, { isOnLaunch: true, isShare: true }, home],
  ['the home later on', home, {}, home],
  ['a tab that is no more', board, {}, errands],
  ['what the customer has opened meanwhile', shop, { isOnLaunch: true }, shop],
])('new tabs lead from %s', async (_, from, stored, to) => {
  keep(stored)
  top.value.route = { path: from, isTab: from !== shop }
  await getDiyNav(undefined, Promise.resolve(config))
  expect(top.value.route.path).toBe(to)
  expect(store.tabbarList.map(({ field_name }) => field_name)).toEqual(['diypage1', 'run', 'wm'])
})

it('leads to the first tab once, wherever the app was opened', async () => {
  const open = async (path: string) => {
    top.value.route = { path, isTab: true }
    await getDiyNav(undefined, Promise.resolve(config))
    return [top.value.route.path, store.topNavbar]
  }
  keep({ isOnLaunch: true, isShare: true })
  expect(await open(home)).toEqual([home, '外卖'])
  keep({ isOnLaunch: true, isShare: false })
  expect(await open(errands)).toEqual([errands, '跑腿'])
  // The call on errands has used up isOnLaunch without moving anywhere, hence home now stays open.
  expect(await open(home)).toEqual([home, '外卖'])
})

it('tells the user centre which services there are, and leaves the bar and the home', async () => {
  store.setIndexSkeletonShow(false)
  const asked = getDiyNav('userIndex', Promise.resolve(config))
  expect(store.indexSkeletonShow).toBe(false)
  await asked
  expect(store.offers.isRider).toBe(true)
  expect(store.tabbarList).toEqual([])
})

it('keeps the services of a new zone when those of the former one come late', async () => {
  let arrive = (_: TabBarItem[]) => {}
  const late = getDiyNav('userIndex', new Promise(resolve => (arrive = resolve)))
  top.value.route.path = home
  // This newer call makes the pending one stale, and its list with "run" must then be dropped.
  await getDiyNav(undefined, Promise.resolve(config.slice(2)))
  arrive(config)
  await late
  expect(store.offers).toMatchObject({ isRider: false, isDelivery: true })
})

it('starts with the tabs of the last time when none come', async () => {
  saveData('tabbarList', config)
  top.value.route.path = home
  await getDiyNav(undefined, Promise.resolve(undefined))
  expect(store.offers.isRider).toBe(true)
  expect(store).toMatchObject({ topNavbar: '外卖', indexSkeletonShow: false })
})
