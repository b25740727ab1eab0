import { randomInt } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { Hono } from 'hono'
import {
  livePage,
  loginPage,
  noticePage,
  payPage,
  phonePage,
  serviceChatPage,
  sharePage,
} from './pages'
import { noPicture, type Answer, type AuthResult, type Payment } from './messages'

export interface Person {
  openid: string
  nick_name: string
  avatar_url: string
}

export interface Bill {
  /** What is being paid for, as shown to the payer. */
  title: string
  zone: string
  /** Yuan. */
  amount: number
}

/** What the messenger's pages need from the operator. */
export interface Operator {
  /** The people who have an account at the messenger. */
  people(): Person[]
  phoneOf(openid: string): string | undefined
  /** Returns what signs the person in, and a one-time code that only tells who they are. */
  allowLogin(person: Person): { authResult: AuthResult; code: string }
  /** Returns the one-time code for a phone number. */
  allowPhone(phone: string): string
  /** The bill according to the operator's own records, or undefined if there is nothing to pay. */
  bill(payment: Payment): Bill | undefined
  /** The shop in a live room, and the room's picture. */
  room(id: string): { shop: string; picture: string } | undefined
  pay(payment: Payment, by: 'messenger' | 'alipay'): { ok: boolean; msg: string; amount: number }
}

const asset = (name: string) => readFileSync(new URL(name, import.meta.url), 'utf8')

const answer = (ok: boolean, rest: Partial<Answer> = {}): Answer => ({
  source: 'messenger',
  ok,
  ...rest,
})

/** Invents a phone number for a new person. */
const newPhone = () => `1390000${String(randomInt(10_000)).padStart(4, '0')}`

const stranger = (): Person => ({
  openid: `oDemo-${randomInt(1e9)}`,
  nick_name: '微信用户',
  avatar_url: noPicture,
})

function readPayment(text: unknown): Payment | undefined {
  try {
    const { zone_id, kind, orderInfo } = JSON.parse(String(text))
    return { zone_id, kind: String(kind), orderInfo: Object(orderInfo) }
  } catch {
    return undefined
  }
}

/** The payment that a mini-program is opened for, by its path or by the data that it gets. */
function paymentIn(path: string, json = '') {
  const [page, query] = path.replace(/^\//, '').split('?')
  if (page === 'pagesRecharge/external-recharge/app-recharge')
    return JSON.stringify({ kind: 'app-recharge', orderInfo: { json } })
  return page === 'pagesPay/app-wxpay' ? new URLSearchParams(query).get('payInfo') : null
}

/** The pages on which a visitor confirms what the app hands to the messenger. */
export function createMessenger(operator: Operator) {
  const messenger = new Hono()
  const page = (payInfo: string, by: 'messenger' | 'alipay') => {
    const payment = readPayment(payInfo)
    const bill = payment && operator.bill(payment)
    return bill
      ? payPage(bill, payInfo, by)
      : noticePage('没有待支付的内容', '订单可能已经支付或取消。')
  }

  messenger.get('/page.css', c => c.body(asset('page.css'), 200, { 'Content-Type': 'text/css' }))
  messenger.get('/page.js', c =>
    c.body(asset('page.js'), 200, { 'Content-Type': 'text/javascript; charset=utf-8' }),
  )

  messenger.get('/login', c => c.html(loginPage(operator.people())))
  messenger.post('/login', async c => {
    const { openid } = await c.req.parseBody()
    const person = operator.people().find(person => person.openid === openid) ?? stranger()
    return c.json(answer(true, operator.allowLogin(person)))
  })

  messenger.get('/phone', c =>
    c.html(phonePage(operator.phoneOf(c.req.query('openid') ?? '') ?? newPhone())),
  )
  messenger.post('/phone', async c => {
    const { phone } = await c.req.parseBody()
    return c.json(answer(true, { code: operator.allowPhone(String(phone)) }))
  })

  messenger.get('/share', c => c.html(sharePage(c.req.query(), operator.people())))

  messenger.get('/mini-program', c => {
    const { account = '', path = '', extraData } = c.req.query()
    const payInfo = paymentIn(path, extraData)
    return c.html(
      payInfo === null
        ? noticePage('小程序已打开', path || '首页', account)
        : page(payInfo, 'messenger'),
    )
  })
  messenger.get('/alipay', c => c.html(page(c.req.query('payInfo') ?? '', 'alipay')))
  messenger.post('/pay', async c => {
    const { payInfo, by } = await c.req.parseBody()
    const payment = readPayment(payInfo)
    if (!payment) return c.json(answer(false, { msg: '没有待支付的内容' }))
    const { ok, msg, amount } = operator.pay(payment, by === 'alipay' ? 'alipay' : 'messenger')
    return c.json(answer(ok, { msg, amount }))
  })

  messenger.get('/service-chat', c => c.html(serviceChatPage(c.req.query('title') || '在线客服')))
  messenger.get('/live', c => {
    const room = operator.room(c.req.query('room_id') ?? '')
    return c.html(
      room ? livePage(room.shop, room.picture) : noticePage('直播已结束', '去看看别的直播间吧。'),
    )
  })
  return messenger
}
