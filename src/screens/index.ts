import type { Component } from 'vue'
import { goodsFields } from '@/api/goods-fields'
import { sendEarly } from '@/api/line'
import type { QueryOf } from '@/platform/stack/queries'
import type { Path } from '@/platform/stack/routes'
import type { Screen } from '@/platform/stack/stack'
import Home from './pages/index/index.vue'

type Module = { default: Component }

const screens = import.meta.glob<Module>(['./**/*.vue', '!./**/components/**', '!./pages/index/*'])
screens['not-built'] = () => import('@/components/qv-common/not-built/not-built.vue')

/** Groups of screens whose code is fetched ahead of use, by the screen that leads to them. */
const soonNeeded: Partial<Record<Path, string[]>> = {
  '/pages/index/index': [
    './pages/shop/shop.',
    './pages/shop/goods.',
    './pages/shop/search.',
    './pages/shop/type_list.',
    './pages/tabbar/',
    './pagesLogin/',
    'not-built',
  ],
  '/pages/shop/shop': ['./pages/orders/settlement/', './pages/shop/search-goods.'],
  '/pages/orders/settlement/settlement': ['./pages/orders/viewOrder'],
  '/pages/tabbar/rider-index': ['./pages/rider/'],
}

/** A screen's first requests are sent while its code is still loading. */
const asksFirst: { [P in Path]?: (query: QueryOf<P>) => void } = {
  '/pages/tabbar/rider-index'({ is_share }) {
    if (is_share) return
    sendEarly('/home/getRunTypesV2', { status: 0, is_suggest: 1 })
    sendEarly('/home/getSlides', { kind: 1 })
    sendEarly('/announce/newest', { column_type: 3 })
  },
  '/pages/shop/shop'({ shop_id, scene, is_share }) {
    if (!Number(shop_id) || is_share) return
    sendEarly('/home/getShopInfo', { _id: shop_id })
    if (scene !== 'localGroup') sendEarly('/home/getShopCateList', { shop_id })
  },
  '/pages/shop/search-goods'({ shop_id, is_share }) {
    if (Number(shop_id) && !is_share) sendEarly('/home/getShopInfo', { _id: shop_id! })
  },
  '/pages/shop/goods'(query) {
    if (query.good_id && !query.is_share) sendEarly('/home/getGoodInfo', goodsFields(query))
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
      screens[file]().then(module => module.default),
    )
  return loaded.get(file)!
}

/** Failures are ignored here; they are reported when the screen is opened. */
function preload(folders: string[]) {
  if (!navigator.onLine) return
  for (const file of Object.keys(screens)) {
    if (folders.some(folder => file.startsWith(folder))) load(file).catch(() => {})
  }
}

/**
 * Loads a screen's code when it is first opened. Only the home screen is part of the start bundle.
 */
export function loadScreen(path: Path, query: Screen['query']): Promise<Component> {
  asksFirst[path]?.(query)
  const folders = soonNeeded[path]
  if (folders) setTimeout(preload, 2500, folders)
  const file = `.${path}.vue`
  return load(loaded.has(file) || file in screens ? file : 'not-built')
}
