// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { apayIsSupport } from '@/api/api-list'
import { screenKey } from '@/platform/stack/hooks'
import QvPayType from './qv-pay-type.vue'

vi.mock('@/api/api-list')

// Each row has the props, the number in the reply, the request expected and the pay types chosen.
// Shop '0' must ask nothing, a reply of 0 offers no choice, and the text '1' must come out as the
// number 1.
it.each([
  [{ orderType: 'order', shopId: '0' }, 5, undefined, []],
  [{ orderType: 'order', shopId: 7 }, 0, { order_type: 'order', shop_id: 7 }, []],
  [{ orderType: 'order', shopId: 7 }, 5, { order_type: 'order', shop_id: 7 }, [5, 0]],
  [{ orderType: 'run' }, '1', { order_type: 'run' }, [1, 0]],
] as const)(
  'offers a choice only where Alipay is taken, by the operator’s number: %o, %s',
  async (props, data, asked, payTypes) => {
    vi.mocked(apayIsSupport).mockReset().mockResolvedValue({ status: 1, msg: '', data })
    const widget = mount(QvPayType, {
      props: {
        ...props,
        modelValue: 0,
        // Runs the request at once, with nothing around it.
        obtain: ask => ask(),
        'onUpdate:modelValue': (modelValue: number) => widget.setProps({ modelValue }),
      },
      global: { provide: { [screenKey]: { screen: {} } } },
    })
    await flushPromises()
    // Without a call the optional chain gives undefined, which is what the first row expects.
    expect(vi.mocked(apayIsSupport).mock.calls[0]?.[0]).toEqual(asked)
    // Type 0 is chosen at the start, so the rows are tapped from the last to the first: 5 and then
    // 0 both count as changes.
    for (const row of widget.findAll('button').reverse()) await row.trigger('click')
    expect((widget.emitted('update:modelValue') ?? []).flat()).toEqual(payTypes)
  },
)
