// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { post } from '@/api/service'
import { outsideUrl } from '@/common/route'
import { quit } from '@/platform/device/app'
import { modals } from '@/platform/dialog/dialog'
import { events } from '@/platform/events'
import { messenger } from '@/platform/messenger'
import ScreenStack from '@/platform/stack/screen-stack.vue'
import { appCovered, relaunch, start } from '@/platform/stack/stack'
import { keep } from '@/store/fixture'
import { loadScreen } from '.'
import { files } from './files'

vi.mock('@/api/service', async original => ({
  ...(await original<typeof import('@/api/service')>()),
  post: vi.fn(),
  ask: vi.fn(async () => ({ status: 0, msg: '' })),
}))

vi.mock('@/platform/device/app', async original => ({
  ...(await original<typeof import('@/platform/device/app')>()),
  quit: vi.fn(),
}))

start({ load: loadScreen, beforeRelaunch() {}, firstScreen: () => '/pages/index/index' })
events.on('initInfo', () => void setTimeout(() => events.emit('start_index')))
const app = mount(ScreenStack)
const button = (name: string) => app.findAll('button').find(one => one.text() === name)!

/** A screen is compiled when it is first opened, which takes a busy machine longer than a test waits. */
beforeAll(async () => {
  const names = Object.keys(files).filter(name => /offline-code|external-recharge/.test(name))
  await Promise.all(names.map(name => files[name]()))
}, 60_000)

beforeEach(() => {
  keep({ userInfo: { uid: 7, login: true, token: 't' } })
  vi.spyOn(messenger, 'loginCode').mockResolvedValue('c1')
})

const external = '/pagesRecharge/external-recharge/'
const code = 'recharge_code=R1&moneys=1000,2000&pay_money=2000'

it.each([
  {
    screen: '/pagesPay/offline-code-pay?shop_id=8',
    reply: 41,
    keys: ['5', '.', '5', '转账'],
    asks: ['/offline_code/scan', { shop_id: '8', money: 5.5 }],
    pays: ['offline-code', { total: 5.5, id: 41 }],
  },
  {
    screen: `${external}app-recharge?pay_money=1234&out_trade_no=T1`,
    reply: { openid: 'o1' },
    keys: ['立即支付'],
    asks: ['/recharge/getOpenId', { out_trade_no: 'T1', js_code: 'c1' }],
    pays: ['app-recharge', { total: '12.34', json: '{"pay_money":"1234","out_trade_no":"T1"}' }],
  },
  {
    screen: `${external}third-recharge?${code}`,
    reply: { out_trade_no: 'T2', money: 2001 },
    keys: ['立即充值'],
    asks: ['/recharge/create', { recharge_code: 'R1', money: '2000' }],
    pays: ['app-recharge', { total: '20.01', json: expect.stringContaining('"pay_money":2001') }],
  },
])('$screen asks once, pays once and closes without a receipt', async payment => {
  const { screen, reply, keys, asks, pays } = payment
  const opened = vi.spyOn(messenger, 'openMiniProgram')
  for (const [answer, closings] of [
    ['还没有支付', 0],
    ['已完成支付', 1],
  ] as const) {
    vi.mocked(quit).mockReset()
    relaunch(outsideUrl(screen))
    await flushPromises()
    await vi.waitFor(() => expect(button(keys[0])).toBeDefined())
    let respond = (_: object) => {}
    vi.mocked(post)
      .mockReset()
      .mockImplementation(() => new Promise(resolve => (respond = resolve as never)))
    opened.mockReset().mockImplementation(async () => void (appCovered.value = true))

    for (const key of [...keys, keys.at(-1)!]) await button(key).trigger('click')
    await flushPromises()
    respond({ status: 1, msg: '', data: reply })
    await flushPromises()
    expect(vi.mocked(post).mock.calls.map(call => call.slice(0, 2))).toEqual([asks])
    expect(opened).toHaveBeenCalledTimes(1)
    const { searchParams } = new URL(opened.mock.calls[0][0], 'http://mini')
    const { kind, orderInfo } = JSON.parse(searchParams.get('payInfo')!)
    expect([kind, orderInfo]).toEqual(pays)

    appCovered.value = false
    await flushPromises()
    const [question] = modals.value
    question.close({ index: question.buttons!.findIndex(({ text }) => text === answer) })
    await flushPromises()
    expect(quit).toHaveBeenCalledTimes(closings)
    expect(app.find('[role=dialog]').exists()).toBe(false)
  }
})
