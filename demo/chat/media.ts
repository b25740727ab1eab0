import { randomBytes } from 'node:crypto'
import { extname } from 'node:path'
import { Hono, type Context } from 'hono'
import { originOf } from '../protocol/call'
import { records, type Operator } from '../protocol/operator'
import { filesIn, served } from '../uploads/served'

/** What was sent in chats, by name. It begins with the voices of the demo's own people. */
const media = records('chatMedia', () => filesIn(new URL('clips/', import.meta.url), 'audio/mpeg'))

const LARGEST = 20 * 1024 * 1024

function faultOf(file: unknown) {
  if (!(file instanceof File) || !file.size) return '没有收到文件'
  if (!/^(image|audio)\//.test(file.type)) return '只能发送图片和语音'
  if (file.size > LARGEST) return '文件不能超过 20 MB'
}

async function upload(operator: Operator, c: Context) {
  const { file } = await c.req.parseBody()
  const msg = faultOf(file)
  if (msg) return c.json({ code: 0, msg, data: null })
  const sent = file as File
  const name = randomBytes(8).toString('hex') + extname(sent.name)
  media(operator).set(name, sent)
  return c.json({ code: 1, msg: '', data: { fullurl: `${originOf(c)}/chat/media/${name}` } })
}

/** The host that keeps the pictures and voices of chats. Its calls aren't signed. */
export const chatMedia = (operator: Operator) =>
  new Hono()
    .post('/api/common/upload', c => upload(operator, c))
    .get('/media/:name', c => served(c, media(operator).get(c.req.param('name'))))
