/*
 * Fetches layouts made of blocks, and completes their blocks before anybody shows them. The home
 * layout goes into the store together with the bar's style, unless a newer call has begun
 * meanwhile; another screen's layout is returned to its caller instead. Both paths pass through
 * `handleShoppingLogs`, which changes the blocks in place.
 */
import { getShopingLogs } from '@/api/api-list'
import { post } from '@/api/service'
import type { Fields } from '@/api/signJiami'
import { getData } from '@/platform/storage'
import { useStore } from '@/store'
import type { DiyBlock, PageConfig } from '@/store/types'
import { handleIndexPageNavbar } from './fun/navbar-style'
import { latest } from './latest'
import { lookUpWeather } from './place'

interface LayoutReply {
  order: PageConfig
}

const asked = latest()

/** Loads the zone's home layout into the store. */
export async function getDiyInfo(params: Fields) {
  const isNewest = asked()
  const scene = getData<Fields>('zarvoSceneInfo') || {}
  const diy_config_id = getData('diyConfigId')
  // A stored scene with any key in it wins over `diyConfigId`, which is then left out of the
  // request.
  const usesOperatorsLayout = !Object.keys(scene).length && diy_config_id
  const reply = await post<LayoutReply>('/user/getDiyInfo', {
    ...params,
    ...scene,
    ...(usesOperatorsLayout && { diy_config_id }),
  })
  if (reply.status !== 1) return
  const layout = reply.data.order
  const blocks = layout.components ?? []
  await handleShoppingLogs(blocks)
  // Checked after the last wait, so a call that was overtaken during either request leaves the
  // store alone.
  if (!isNewest()) return
  const store = useStore()
  store.setTopNavbarStyle(handleIndexPageNavbar(layout.config?.[0] ?? {}, 'index'))
  store.setIndexPageConfig({ ...layout, isLoad: true })
  if (blocks.some(block => block.component === 'weather')) lookUpWeather()
}

/** Another layout of the operator, for a screen of its own. */
export async function getDiyInfo2(params: Fields) {
  const reply = await post<LayoutReply>('/user/getDiyInfo', params)
  if (reply.status !== 1) return undefined
  await handleShoppingLogs(reply.data.order.components ?? [])
  return reply
}

/** Fills the blocks that show where the customer has bought, and marks the one that styles the bar. */
export async function handleShoppingLogs(blocks: DiyBlock[]) {
  const bought = blocks.filter(block => block.component === 'boughtShop')
  if (bought.length) {
    // The layout must not fail with this request: after an error or a refusal the list is empty
    // and `show` is 0.
    const reply = await getShopingLogs<unknown[]>().catch(() => null)
    const list = (reply?.status === 1 && reply.data) || []
    for (const { value } of bought) Object.assign(value, { list, show: list.length ? 1 : 0 })
  }
  const slide = blocks.find(block => block.component === 'slide')
  if (slide) slide.value.changeTopImage = true
  return blocks
}
