/*
 * Drives the messenger's routes through app.request, so no server has to listen. A stub operator
 * supplies one person and one kind of bill, and the tests compare the returned HTML or JSON with
 * what that operator said.
 */
import { expect, test, vi } from 'vitest'
import { createMessenger, type Operator, type Person } from '.'

const lan: Person = { openid: 'o-lan', nick_name: '小澜', avatar_url: '/avatars/xiaolan.png' }

/**
 * The changes are spread last, so a test replaces single methods and keeps the other stubs.
 */
const messenger = (changes: Partial<Operator> = {}) =>
  createMessenger({
    people: () => [lan],
    phoneOf: openid => (openid === lan.openid ? '13800002024' : undefined),
    allowLogin: ({ openid }) => ({
      authResult: { access_token: `for ${openid}`, openid },
      code: `code of ${openid}`,
    }),
    allowPhone: phone => `code of ${phone}`,
    // Only the kind 'order' has a bill; any other kind stands for a payment that is already
    // settled.
    bill: ({ kind }) =>
      kind === 'order' ? { title: '外卖', zone: '老城', amount: 36.5 } : undefined,
    room: () => undefined,
    pay: () => ({ ok: true, msg: '支付成功', amount: 36.5 }),
    ...changes,
  })

const form = (fields: Record<string, string>) => ({
  method: 'POST',
  body: new URLSearchParams(fields),
})

/**
 * The payment is encoded twice: once as a value within the mini-program's path, and again with the
 * whole path as a value of the outer query. The route undoes one layer and paymentIn the other.
 */
const payPath = (kind: string) => {
  const payInfo = encodeURIComponent(
    JSON.stringify({ kind, orderInfo: { pay_id: 7, total: '0.01' } }),
  )
  return `/mini-program?path=${encodeURIComponent(`/pagesPay/app-wxpay?payInfo=${payInfo}`)}`
}

test('a payment shows and takes what the operator asks, not what the app says', async () => {
  const pay = vi.fn<Operator['pay']>(() => ({ ok: true, msg: '支付成功', amount: 36.5 }))
  const app = messenger({ pay })
  const page = await (await app.request(payPath('order'))).text()
  expect(page).toContain('36.50')
  // The claimed total is still in the hidden payInfo field, so the check looks for it only as text
  // right before a closing tag.
  expect(page).not.toContain('0.01</')

  const payInfo = JSON.stringify({ kind: 'order', orderInfo: { pay_id: 7 } })
  const reply = await app.request('/pay', form({ payInfo, by: 'messenger' }))
  expect(await reply.json()).toEqual({
    source: 'messenger',
    ok: true,
    msg: '支付成功',
    amount: 36.5,
  })
  // toMatchObject tolerates the other fields of the parsed payment, such as kind.
  expect(pay.mock.calls[0]).toMatchObject([{ orderInfo: { pay_id: 7 } }, 'messenger'])
})

// 'run' parses but has no bill, while '{oops' fails in JSON.parse; both must end at the same
// notice.
test.each([
  ['nothing left to pay', payPath('run')],
  ['a broken payment', '/alipay?payInfo=%7Boops'],
])('%s offers no payment', async (_, path) => {
  const page = await (await messenger().request(path)).text()
  expect(page).toContain('没有待支付的内容')
  expect(page).not.toContain('action="pay"')
})

test('the chosen person logs in, and a stranger is somebody new each time', async () => {
  const app = messenger()
  const login = async (openid: string) =>
    (await (await app.request('/login', form({ openid }))).json()).authResult.openid
  expect(await login(lan.openid)).toBe(lan.openid)
  // An empty openid matches nobody, so each login invents a person with a random openid.
  expect(await login('')).not.toBe(await login(''))
})

test('nothing of a query becomes markup', async () => {
  const evil = encodeURIComponent('"><script>alert(1)</script>')
  const paths = [
    `/share?title=${evil}&image=${evil}&path=${evil}`,
    `/mini-program?path=${evil}&account=${evil}`,
    `/service-chat?title=${evil}`,
    `/live?room_id=${evil}`,
  ]
  // The page loads a script of its own, so the check names the injected one rather than any script
  // tag.
  for (const path of paths)
    expect(await (await messenger().request(path)).text()).not.toContain('<script>alert')
})
