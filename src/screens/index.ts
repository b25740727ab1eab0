import type { Component } from 'vue'
import { goodsFields } from '@/api/goods-fields'
import { sendEarly } from '@/api/line'
import type { Fields } from '@/api/signJiami'
import { pause } from '@/common/action'
import { quietMoment } from '@/platform/quiet'
import { currentUrl } from '@/platform/stack/history'
import type { QueryOf } from '@/platform/stack/queries'
import { home, type Path } from '@/platform/stack/routes'
import type { Screen } from '@/platform/stack/stack'
import { parseUrl } from '@/platform/stack/url'
import { useStore } from '@/store'
import Home from './pages/index/index.vue'

let table: Promise<typeof import('./files')> | undefined
const files = async () => (await (table ??= import('./files'))).files

// A link opens its screen at once, so the file's name is fetched while the app still starts.
const { path: first } = parseUrl(currentUrl())
if (first !== '/' && first !== home) files().catch(() => {})

/** Groups of screens whose code is fetched ahead of use, by the screen that leads to them. */
const soonNeeded: Partial<Record<Path, string[]>> = {
  '/pages/index/index': [
    './pages/shop/shop.',
    './pages/shop/goods.',
    './pages/shop/search.',
    './pages/shop/type_list.',
    './pages/tabbar/',
    './pagesLogin/',
  ],
  '/pages/shop/shop': ['./pages/orders/settlement/', './pages/shop/search-goods.'],
  '/pages/shop/shop-proxy': [
    './pages/rider/form.',
    './pages/shop/goods-proxy.',
    './pages/shop/search-goods-proxy.',
  ],
  '/pages/orders/settlement/settlement': ['./pages/orders/viewOrder'],
  '/pages/tabbar/rider-index': ['./pages/rider/'],
  '/pages/tabbar/drive-index': ['./pages/rider/'],
  '/pages/tabbar/social-index': ['./pagesSocialInfo/'],
  '/pages/tabbar/campus-index': ['./pagesCampusInfo/'],
}

/** A store's reviewers see no posts. */
function askForPosts(folder: string, page: Fields) {
  if (useStore().isAudit) return
  sendEarly(`${folder}/index`)
  sendEarly(`${folder}/getTypeList`)
  sendEarly(`${folder}/all`, page)
}

/**
 * A screen's first requests are sent while its code is still loading. One that was opened from a
 * shared link has to wait for the start-up.
 */
const asksFirst: { [P in Path]?: (query: QueryOf<P>) => void } = {
  '/pages/tabbar/rider-index'() {
    sendEarly('/home/getRunTypesV2', { status: 0, is_suggest: 1 })
    sendEarly('/home/getSlides', { kind: 1 })
    sendEarly('/announce/newest', { column_type: 3 })
  },
  '/pages/tabbar/drive-index'() {
    sendEarly('/home/getRunTypesV2', { status: 0, is_suggest: 1 })
  },
  '/pages/tabbar/social-index': () => askForPosts('/social_info', { page: 1, type_id: 0 }),
  '/pages/tabbar/campus-index': () =>
    askForPosts('/campusInfo', { page: 1, type_id: 0, limit: 10 }),
  '/pages/shop/shop'({ shop_id, scene }) {
    if (!Number(shop_id)) return
    sendEarly('/home/getShopInfo', { _id: shop_id })
    if (scene !== 'localGroup') sendEarly('/home/getShopCateList', { shop_id })
  },
  '/pages/shop/shop-proxy'({ shop_id }) {
    if (!Number(shop_id)) return
    sendEarly('/customer2/getShopDetail', { shop_id })
    sendEarly('/customer2/getCatesByShop', { shop_id })
  },
  '/pages/shop/search-goods'({ shop_id }) {
    if (Number(shop_id)) sendEarly('/home/getShopInfo', { _id: shop_id })
  },
  '/pages/shop/search-goods-proxy'({ shop_id }) {
    if (Number(shop_id)) sendEarly('/customer2/getShopDetail', { shop_id })
  },
  '/pages/shop/goods'(query) {
    if (query.good_id) sendEarly('/home/getGoodInfo', goodsFields(query))
  },
  '/pages/shop/goods-proxy'({ good_id }) {
    if (good_id) sendEarly('/customer2/getGoodsDetail', { goods_id: good_id })
  },
  '/pages/orders/settlement/settlement'({ shop_id }) {
    if (!Number(shop_id)) return
    sendEarly('/customer/getSettings', { shop_id })
    sendEarly('/home/getShopInfo', { _id: shop_id, promise_time: 0 })
    sendEarly('/customer2/reserveTimeList', { shop_id, scope: 'PLATFORM' })
  },
}

/**
 * Imports are cached, because importing again takes a frame or two and the screen would slide in
 * empty. Failures are cached too: a second import would skip the styles that failed to load.
 */
const loaded = new Map<string, Promise<Component>>([
  ['./pages/index/index.vue', Promise.resolve(Home)],
])

function load(file: string) {
  if (!loaded.has(file))
    loaded.set(
      file,
      files().then(async all => (await all[file]()).default),
    )
  return loaded.get(file)!
}

/** One that only a tab leads to isn't needed where the operator has no such tab. */
const isOffered = (file: string) =>
  !file.startsWith('./pages/tabbar/') ||
  useStore().tabbarList.some(({ router }) => file === `.${router}.vue`)

/**
 * Loads one screen after the other, the likeliest first. Failures are ignored here; they are
 * reported when the screen is opened.
 */
async function preload(folders: string[]) {
  const names = Object.keys(await files().catch(() => ({})))
  for (const file of folders.flatMap(folder => names.filter(name => name.startsWith(folder)))) {
    await quietMoment()
    if (!navigator.onLine) return
    if (!isOffered(file)) continue
    // A file that never comes doesn't hold back the others.
    await Promise.race([load(file).catch(() => {}), pause(5000)])
  }
}

/**
 * Loads a screen's code when it is first opened. Only the home screen is part of the start bundle.
 */
export function loadScreen(path: Path, query: Screen['query']): Promise<Component> {
  if (!query.is_share) asksFirst[path]?.(query)
  const folders = soonNeeded[path]
  if (folders) setTimeout(preload, 2500, folders)
  return load(`.${path}.vue`)
}
