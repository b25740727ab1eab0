// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { h, nextTick } from 'vue'
import ScreenStack from '@/platform/stack/screen-stack.vue'
import { depth, relaunch, start, switchTab, top } from '@/platform/stack/stack'
import { clearData, saveData } from '@/platform/storage'
import { useStore } from '@/store'
import QvTabbar from './qv-tabbar.vue'

/**
 * The last tab has no `router` and no title, only a `url`. That makes it open as an ordinary
 * screen above the tabs instead of replacing them.
 */
const tabs = [
  { field_name: 'wm', name: '外卖', title: '外卖首页', router: '/pages/index/index' },
  { field_name: 'user', name: '我的', title: '个人中心', router: '/pages/tabbar/user-index' },
  {
    field_name: 'diypage_1',
    name: '社团',
    title: '社团',
    router: '/pagesClub/club-index',
    url: 'page:/pagesClub/club-index',
  },
  { field_name: 'diypage_2', name: '优惠券', url: 'page:/pagesCoupon/coupon-list' },
].map(tab => ({ ...tab, active: false, defaultLogo: '/plain.png', activeLogo: '/active.png' }))

start({
  load: async () => ({ render: () => undefined }),
  beforeRelaunch() {},
  firstScreen: () => '/pages/index/index',
})
/**
 * All tests share this one mounted stack, which is why the screens, storage and the store are put
 * back before each of them.
 */
const app = mount(ScreenStack, { slots: { tabs: () => h(QvTabbar) } })

beforeEach(async () => {
  clearData()
  relaunch('/pages/index/index')
  saveData('tabbarList', tabs)
  useStore().$patch({ showTabbar: true, topNavbar: '' })
  await flushPromises()
})

// The number is the depth of the stack afterwards. The coupon list is pushed, so the depth is 2
// and the title stays that of the home tab beneath.
it.each([
  ['外卖', '/pages/index/index', 1, '外卖首页'],
  ['我的', '/pages/tabbar/user-index', 1, '个人中心'],
  ['社团', '/pagesClub/club-index', 1, '社团'],
  ['优惠券', '/pagesCoupon/coupon-list', 2, '外卖首页'],
])('"%s" leads to %s', async (name, path, screens, title) => {
  await app
    .findAll('button')
    .find(button => button.text() === name)!
    .trigger('click')
  expect([top.value?.route.path, depth.value, useStore().topNavbar]).toEqual([path, screens, title])
})

it('has the tabs that the phone knows while the zone is still asked for them', async () => {
  // Without names from the zone, the bar must fall back on the saved `tabbarList` and not filter
  // everything out.
  useStore().$patch({ tabNames: undefined })
  await nextTick()
  expect(app.get('nav').text()).toBe('外卖我的社团优惠券')
})

it('names the tab that the customer comes back to by another way', async () => {
  switchTab('/pages/tabbar/user-index')
  useStore().setTopNavbar('个人中心')
  await flushPromises()
  // The return doesn't go through a tap on the bar, so the title has to follow the stack's top
  // screen.
  switchTab('/pages/index/index')
  await flushPromises()
  expect(useStore().topNavbar).toBe('外卖首页')
})
