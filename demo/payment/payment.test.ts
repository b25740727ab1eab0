/*
 * Takes one payment from the creation of its link to a second attempt at paying it, using a
 * payment kind registered for the test alone. The registry is shared by the whole module, so the
 * entry is removed after each test.
 */
import { afterEach, expect, it } from 'vitest'
import { callOperator } from '../caller'
import { payables } from './records'

afterEach(() => delete payables.test)

it('charges what the operator asks, not what the app says, and only once', async () => {
  const { app, ask, signIn } = callOperator()
  // The app sends the number 7, but idOf makes a string of it, so the set must hold '7'. Paying
  // deletes it, after which there is no bill and both later attempts are turned down.
  const due = new Set(['7'])
  payables.test = {
    bill: (_, id) => (due.has(id) ? { title: '测试', amount: 12.5 } : undefined),
    paid: (_, id) => due.delete(id),
  }
  const me = await signIn()
  const order = { kind: 'test', id: 7, total: '0.01', alipay: 1 }
  const { url } = (await ask('/wxpay/create', order, me)).data
  expect(await (await app.request(url)).text()).toContain('12.50')

  const form = { payInfo: new URL(url).searchParams.get('payInfo')!, by: 'alipay' }
  const pay = async () => {
    const reply = await app.request('/messenger/pay', {
      method: 'POST',
      body: new URLSearchParams(form),
    })
    return reply.json()
  }
  expect(await pay()).toMatchObject({ ok: true, amount: 12.5 })
  expect(await pay()).toMatchObject({ ok: false })
  expect((await ask('/wxpay/create', order, me)).status).toBe(0)
})
