// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { apayIsSupport } from '@/api/api-list'
import QvPayType from './qv-pay-type.vue'

vi.mock('@/api/api-list')

const Sheet = { props: ['show'], template: '<div v-if="show"><slot /><slot name="footer" /></div>' }

async function open(props: InstanceType<typeof QvPayType>['$props'], data: unknown) {
  vi.mocked(apayIsSupport).mockReset().mockResolvedValue({ status: 1, msg: '', data })
  const widget = mount(QvPayType, { props, global: { stubs: { Sheet } } })
  await flushPromises()
  return widget
}

it.each([
  [{ shopId: '0' }, 5, undefined, 0],
  [{ shopId: 7, isRequest: false }, 5, undefined, 0],
  [{ shopId: 7 }, 0, { order_type: 'order', shop_id: 7 }, 0],
  [{ orderType: 'run' }, '5', { order_type: 'run' }, 2],
] as const)(
  'offers a choice only where Alipay is taken: %o, %s',
  async (props, data, asked, rows) => {
    const widget = await open(props, data)
    expect(vi.mocked(apayIsSupport).mock.calls[0]?.[0]).toEqual(asked)
    expect(widget.findAll('button')).toHaveLength(rows)
  },
)

it('as a popup, tells the operator’s number at the tap and the row at the end', async () => {
  const widget = await open({ model: 'popup', shopId: 7 }, 5)
  expect(widget.text()).toBe('')
  widget.vm.showPopupFun()
  await flushPromises()
  const [, alipay, confirm] = widget.findAll('button')
  await alipay.trigger('click')
  await confirm.trigger('click')
  expect([widget.emitted('change'), widget.emitted('comfirm')]).toEqual([[[5]], [[1]]])
  expect(widget.text()).toBe('')
})
