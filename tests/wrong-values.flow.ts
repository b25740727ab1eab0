/*
 * Starts the app with damaged stored values or links and checks that it can still be used. Stored
 * keys are taken from the app's own lists of shapes, so a key added there is tested too. The cases
 * go as far as the checkout, or compare what the app has stored after its start.
 */
import { describe, expect, it } from 'vitest'
import { handOverShapes } from '../src/common/hand-over/shapes'
import { storedShapes } from '../src/platform/stored-shapes'
import { openApp, openHome } from './app'
import { customer } from './ordering'

describe('what an earlier run has stored', () => {
  // Another edition's id would empty the storage, and the checkout needs its customer.
  const keys = Object.keys({ ...storedShapes, ...handOverShapes }).filter(
    key => key !== 'appId' && key !== 'userInfo',
  )

  // The outer brackets of each row are its arguments: [[null]] passes the array [null], while
  // [null] passes null itself.
  it.each([[null], [{}], [[null]], [[{}]], [5], ['坏。']])(
    'keeps nobody from ordering when every key holds %j',
    async value => {
      const me = await customer()
      // The icon has the same origin and so the same storage, but no app runs there that could
      // overwrite the values before the next start reads them.
      await me.page.goto(me.url + '/icon.svg')
      await me.store(Object.fromEntries(keys.map(key => [key, value])))
      await me.page.goto(me.url)
      await me.sees('云澜老城')
      await me.sees('我的')
      // The steps count the pieces in what is stored.
      await me.store({ shoppingCart: [] })
      await me.fillCart()
      await me.toCheckout()
    },
  )

  it.each([[null], [{ login: true, token: '令牌', uid: 20001 }]])(
    'makes a visitor of the customer %j',
    async userInfo => {
      const app = await openHome({ stored: { userInfo } })
      expect(await app.stored('userInfo')).toEqual({})
    },
  )

  it('leaves a sound cart beside broken ones', async () => {
    const me = await customer()
    await me.fillCart()
    const [cart] = await me.carts()
    // The sound cart comes last, so the app has to get past an empty one and one with a null dish
    // to reach it.
    await me.store({ shoppingCart: [{}, { ...cart, id: 1002, goodslist: { 1: null } }, cart] })
    await me.page.reload()
    await me.toCheckout()
    await me.sees('重庆小面')
  })
})

/**
 * Encoded as a whole, so that the question mark and the zone inside stay part of the one parameter
 * q.
 */
const code = encodeURIComponent('https://share.example/rule/buyer/a7?zone_id=103。')

// Both links name the zone 103。, whose full stop keeps it from being a number. The start must fall
// back to 101 and not read it as 103.
it.each(['is_share=1&zone_id=103%E3%80%82', `q=${code}`])(
  'a link with a zone that is none opens as one without: %s',
  async query => {
    const app = await openApp(`/#/pages/index/index?${query}`)
    await app.sees('云澜老城')
    expect(await app.stored('zone_id')).toBe('101')
  },
)
