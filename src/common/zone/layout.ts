import { getShopingLogs } from '@/api/api-list'
import { ask, unasked } from '@/api/service'
import { list, maybe, optional, quiet, record, rows } from '@/api/reading'
import type { Fields } from '@/api/signJiami'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import type { PageConfig } from '@/store/types'
import { handleIndexPageNavbar, styleForSlide } from '../fun/navbar-style'
import { latest } from '../loading/latest'
import { lookUpWeather } from '../place'
import { pause } from '../rate'
import { ownerOfScreens } from '../session/personal'
import { same } from '../values'
import { isShownBlock } from './block'

declare module '@/platform/storage' {
  interface Stored {
    /** Layout parameters from the link or QR code that opened the home. */
    zarvoSceneInfo: Fields
  }
}

declare module '@/api/replies' {
  interface Replies {
    '/user/getDiyInfo': { order?: PageConfig | null } | null
    '/user/getShoppingLogs': unknown[] | null
  }
}

/** The home of a zone for which nobody has designed one. */
export const plainLayout: PageConfig = {
  components: [
    {
      component: 'search',
      value: { show: 1, placeholder: '搜索商品、店铺', list: [], opacity: 1 },
    },
  ],
  isLoad: true,
}

const block = record({ value: maybe({ list: rows }) })
const shape = quiet(maybe({ order: maybe({ components: optional(list(block)) }) }))

/** Fetches the zone's home layout, ready to be shown. Returns undefined if the server refuses. */
export async function askForLayout(params: Fields): Promise<PageConfig | undefined> {
  const scene = getData('zarvoSceneInfo') || {}
  const diy_config_id = getData('diyConfigId')
  const usesOperatorsLayout = !Object.keys(scene).length && diy_config_id
  const fields = { ...params, ...scene, ...(usesOperatorsLayout && { diy_config_id }) }
  const reply = await ask('/user/getDiyInfo', fields, { shape })
  if (reply.status !== 1) return undefined
  const order = reply.data?.order
  // A server may write an empty record as an empty list.
  return order?.components ? { ...prepared(order), isLoad: true } : plainLayout
}

const asked = latest()

function firstSlide({ components }: PageConfig) {
  const slides = components?.find(({ component }) => component === 'slide')
  return slides && isShownBlock(slides)
    ? (slides.value.list?.[0] as { image_bg?: string } | undefined)
    : undefined
}

export function showLayout(layout: PageConfig) {
  // Invalidates any pending `getDiyInfo`, whose reply would overwrite this layout.
  asked()
  const store = useStore()
  const style = handleIndexPageNavbar(layout.config?.[0] ?? {}, 'index')
  // Otherwise the bar would load a picture of its own, only for the first slide to replace it.
  store.setTopNavbarStyle(styleForSlide(style, firstSlide(layout)?.image_bg))
  store.setIndexPageConfig(layout)
  fillBoughtShops(store.pageConfig)
  if (layout.components?.some(block => block.component === 'weather')) lookUpWeather()
}

/** Brings the home's layout up to date. */
export async function getDiyInfo(params: Fields) {
  const isNewest = asked()
  const layout = await askForLayout(params)
  // What is on show is replaced at once, so that nothing vanishes while the shops load.
  if (layout) await fillBoughtShops(layout)
  if (layout && isNewest()) showLayout(layout)
}

/** Fetches a layout for a screen other than the home, without putting it into the store. */
export async function getDiyInfo2(params: Fields) {
  const reply = await ask('/user/getDiyInfo', params, { shape })
  if (reply.status !== 1) return undefined
  if (reply.data?.order) await fillBoughtShops(prepared(reply.data.order))
  return reply
}

/** Lets the first slide style the bar, and has the "boughtShop" blocks wait for their shops. */
function prepared(layout: PageConfig) {
  for (const { value } of boughtShops(layout)) Object.assign(value, { list: undefined, show: 1 })
  const slide = layout.components?.find(({ component }) => component === 'slide')
  if (slide) slide.value.changeTopImage = true
  return layout
}

const boughtShops = ({ components }: PageConfig) =>
  components?.filter(({ component }) => component === 'boughtShop') ?? []

/** The longest that these shops hold back the blocks below them, in milliseconds. */
const patience = 3000

/** Fills the "boughtShop" blocks that still wait with the customer's shops. */
async function fillBoughtShops(layout: PageConfig) {
  const waiting = boughtShops(layout).filter(({ value }) => !value.list)
  if (!waiting.length) return
  const owner = ownerOfScreens()
  const reply = await Promise.race([unasked(getShopingLogs).catch(() => null), pause(patience)])
  const isTheirs = same(owner, ownerOfScreens())
  const list = (isTheirs && reply?.status === 1 && reply.data) || []
  for (const { value } of waiting) Object.assign(value, { list, show: list.length ? 1 : 0 })
}
