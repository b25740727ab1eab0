/*
 * Builds a complete simulated operator: its records and clock, the HTTP app that answers for it,
 * and the chat socket. A signed POST is first read into a call, which is kept in the context; then
 * a forced reply may take over, and otherwise `answer` checks the signature and runs the endpoint.
 * Pictures, videos, maps, web pages and the messenger are mounted beside this and share the same
 * operator. The order of registration matters, because Hono runs matching handlers in that order.
 */
import { setTimeout } from 'node:timers/promises'
import { Hono } from 'hono'
import { setCookie } from 'hono/cookie'
import { cors } from 'hono/cors'
import { chatMedia } from './chat/media'
import { chatSocket } from './chat/socket'
import { videos } from './help/videos'
import { rooms } from './live/records'
import { maps } from './maps'
import { createMessenger } from './messenger'
import { billOf, pay } from './payment/records'
import { pictures } from './pictures'
import { readCall, Reply, type Call } from './protocol/call'
import { control, forcedReply } from './protocol/control'
import { endpoints } from './protocol/endpoints'
import { Operator } from './protocol/operator'
import { faultOf } from './protocol/signature'
import { rewrite } from './protocol/writing'
import { followTimeZone } from './time-zone'
import { uploads } from './uploads/records'
import { served } from './uploads/served'
import { allowLogin, allowPhone } from './users/messenger'
import { users } from './users/records'
import { webPages } from './web-pages'

const SIGNED = ['/api/*', '/guest/*', '/index/*']

/** Milliseconds that each request needs to reach the operator. */
const LAG = Number(process.env.LAG ?? 0)

async function answer(call: Call) {
  // The signature is checked before the path, so an unsigned call to an unknown path is not noted
  // as unbuilt.
  const fault = faultOf(call.form, call.uSign)
  if (fault) return { status: 0, msg: fault }
  const endpoint = endpoints[call.path]
  if (!endpoint) {
    call.operator.unbuilt.add(call.path)
    return { status: 0, msg: '演示服务器还没有这个功能' }
  }
  try {
    const data = await endpoint(call)
    // An endpoint can return a `Reply` to set the whole body; other results are wrapped with
    // status 1.
    const reply = data instanceof Reply ? data.body : { status: 1, msg: '', data }
    return { ...reply, data: rewrite(reply.data, call.operator.writing) }
  } catch (error) {
    // Refusals arrive as a thrown `Reply` and become an ordinary answer. Other errors go on to
    // Hono.
    if (error instanceof Reply) return error.body
    throw error
  }
}

const messengerOf = (operator: Operator) =>
  createMessenger({
    people: () => users(operator),
    // An empty number becomes undefined, as if the user were not found.
    phoneOf: openid => users(operator).find(user => user.openid === openid)?.mobile || undefined,
    allowLogin: person => allowLogin(operator, person),
    allowPhone: phone => allowPhone(operator, phone),
    bill: payment => billOf(operator, payment),
    pay: (payment, by) => pay(operator, payment, by),
    room(id) {
      const room = rooms(operator).find(({ room_id }) => String(room_id) === id)
      return room && { shop: room.shop.name, picture: room.bg_img }
    },
  })

/** Creates an operator with its own records and clock, together with its HTTP app and chat server. */
export function createOperator() {
  const operator = new Operator()
  const app = new Hono<{ Variables: { call?: Call } }>()

  // Registered before the middleware, so commands meet neither the lag nor a forced reply.
  app.post('/demo/control', c => control(operator, c))

  app.use(cors({ origin: '*', exposeHeaders: ['dateutc'] }), followTimeZone)
  app.on('POST', SIGNED, async (c, next) => {
    const call = await readCall(operator, c)
    if (LAG) await setTimeout(LAG)
    operator.note(call)
    operator.catchUp()
    c.set('call', call)
    await next()
    // Set after `next`, so that forced replies carry the operator's time too.
    c.header('dateutc', String(operator.now()))
  })
  app.use(async (c, next) => {
    // Signed calls are matched by the path in the call, which lacks the `/api` prefix; other
    // requests by their full path.
    const path = c.get('call')?.path ?? c.req.path
    return (await forcedReply(operator, path)) ?? next()
  })
  // The middleware for the same paths has already set the call.
  app.on('POST', SIGNED, async c => c.json(await answer(c.get('call')!)))

  // A printed QR code's URL redirects to the app, which reads from it what to open.
  app.get('/rule/buyer/*', c => {
    const inviter = c.req.query('market_invite_uid')
    if (inviter) setCookie(c, 'invited_by', inviter, { sameSite: 'Lax' })
    // Encoded twice, so one decoding of the query still leaves an encoded URL: `/` becomes `%2F`,
    // then `%252F`.
    const code = encodeURIComponent(encodeURIComponent(c.req.url))
    return c.redirect(`/#/pages/index/index?q=${code}`)
  })

  for (const host of ['/oss', '/oss-image', '/oss-bucket', '/own-pictures']) {
    app.get(`${host}/uploads/:name`, c =>
      served(c, uploads(operator).get(`/uploads/${c.req.param('name').split('@!')[0]}`)),
    )
    app.get(`${host}/videos/:name`, c => served(c, videos.get(c.req.param('name'))))
    app.route(host, pictures)
  }
  app.route('/chat', chatMedia(operator))
  app.route('/messenger', messengerOf(operator))
  app.route('/data/h5', webPages(operator))
  app.route('/', maps)

  return { operator, app, ...chatSocket(operator) }
}
