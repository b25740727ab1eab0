// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { screenKey } from '@/platform/stack/hooks'
import { useStore } from '@/store'
import QvNormalCoupons from './qv-normal-coupons.vue'

/**
 * Each coupon extends the one before: no expansion, one that may still be expanded, and one that
 * has been expanded to 12 already.
 */
const plain = { name: '满减', money: 5, min_money: 20, lifetime: 7 }
const expandable = { ...plain, expansion_high_money: '28.00' }
const expanded = { ...expandable, amount_expansion_money: 12 }

/**
 * The popup draws its list only after `showModal`, so a tick must pass before a test looks for
 * rows.
 */
async function open(...args: Parameters<InstanceType<typeof QvNormalCoupons>['showModal']>) {
  const popup = mount(QvNormalCoupons, {
    global: { provide: { [screenKey]: { screen: {} } } },
  })
  popup.vm.showModal(...args)
  await nextTick()
  return popup
}

// The labels stand in the order of the three coupons. With automatic claiming, a new coupon gets
// the same buttons as a held one, and the button for claiming is gone.
it.each([
  ['claimed by hand', 0, true, 'new', true, ['', '免费膨胀', '']],
  ['claimed by itself', 1, true, 'new', false, ['立即使用', '免费膨胀', '立即使用']],
  ['held', 0, false, 'unUsed', false, ['立即使用', '免费膨胀', '立即使用']],
] as const)(
  'offers what can be done with coupons %s',
  async (_, auto, claims, kind, has, labels) => {
    useStore().settings = { coupon_auto_take: auto }
    const popup = await open([plain, expandable, expanded], claims, kind)
    expect(popup.find('.claim').exists()).toBe(has)
    const buttons = popup.findAll('li').map(row => row.find('button'))
    // Only the end of each button's text is compared, so a label may have other text in front of
    // it.
    expect(buttons.map(button => (button.exists() ? button.text() : ''))).toEqual(
      labels.map(label => expect.stringMatching(new RegExp(`${label}$`))),
    )
  },
)

it('claims once, however often the button is tapped', async () => {
  useStore().settings = {}
  const popup = await open([plain], true, 'normal')
  const button = popup.get('.claim')
  // Neither tap is awaited, so the second one reaches the button before a render can remove it. A
  // single event proves that the popup itself remembers the first tap.
  button.trigger('click')
  button.trigger('click')
  await nextTick()
  expect(popup.emitted('clickGetCoupon')).toEqual([['normal']])
  expect(popup.find('.claim').exists()).toBe(false)
})

it('is not lost to a tap that was meant for the screen behind it', async () => {
  const popup = await open([plain], true, 'new')
  // The mask must not close this popup; only its labelled close button may.
  await popup.get('.mask').trigger('click')
  expect(popup.find('li').exists()).toBe(true)
  await popup.get('[aria-label="关闭"]').trigger('click')
  expect(popup.find('li').exists()).toBe(false)
})
