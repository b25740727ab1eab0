/*
 * Turns taps on the home screen's blocks into navigation. Searches, tagged categories, shops and
 * goods open at once, whereas other links from items and categories first wait for the login check
 * and lead nowhere if it fails. What the operator has entered as a link goes to urlAnalysis, while
 * known screens are opened with `goto`.
 */
import { goto, goto_shop, urlAnalysis } from '@/common/fun'
import { route } from '@/common/route'
import { userIsLogin } from '@/common/session'
import { leaveZone } from '@/common/zone/choice'
import { ownScreen, type Offered } from '@/modules/shop-list'

interface Linked {
  jump_address?: string
}

const openSearch = () => goto(route('/pages/shop/search', { shop_id: 0 }))

async function openLink({ jump_address = '' }: Linked) {
  const isMiniProgram = /^appid/i.test(jump_address)
  // The order matters: a link that begins with "appid" is followed without userIsLogin being
  // called.
  if (isMiniProgram || (await userIsLogin())) urlAnalysis(jump_address)
}

/** The tag id in a link to a shop list, whichever parameter it is. */
const tagOf = (link: string) => /tag_id=([^&]*)/.exec(link)?.[1] ?? link.split('=')[1]

async function openCategory(item: Linked & { classify_title?: string }) {
  const link = item.jump_address ?? ''
  if (link.includes('tag_id')) {
    goto(route('/pages/shop/type_list', { tag_id: tagOf(link), title: item.classify_title }))
  } else if (await userIsLogin()) {
    urlAnalysis(link)
  }
}

/** The tap handlers of the home screen's blocks. */
export const blockHandlers = {
  changeZone: leaveZone,
  changePreAddress: () => goto(route('/pagesCommon/pre-address-list', { type: 'select' })),
  search: openSearch,
  clickHold: (keyword: string) => goto(route('/pages/shop/search', { keyword })),
  clickItem: openLink,
  clickClassify: openCategory,
  // A shop's own url takes precedence over its id; an empty one counts as none.
  clickShop: (shop: { id: number; url?: string }) =>
    shop.url ? urlAnalysis(shop.url) : goto_shop(shop.id),
  clickGood: (goods: Offered) => goto(ownScreen(goods)),
}
