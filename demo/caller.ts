import { createOperator } from './operator'
import { appId, settings } from './protocol/settings'
import { sign, textToSign } from './protocol/signature'

interface Answer {
  status: number
  msg: string
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- tests look into it as they need
  data: any
  per?: number
}

interface Caller {
  token?: string
  zone?: number
  cookie?: string
}

type Sent = Record<string, string | number | File>

function uSignOf(timestamp: string) {
  const [first, last] = [57, 4321]
  return `${first}${Number(timestamp.slice(1)) + settings.signAddend + first - last}${last}`
}

/**
 * Creates a fresh operator for a test, with helpers that send signed requests as the app does. Its
 * clock stands still until the test steps it, so a slow machine changes nothing.
 */
export function callOperator() {
  const demo = createOperator()
  const began = demo.operator.now()
  demo.operator.now = () => began + demo.operator.ahead

  /** A `file` field turns the request into a multipart upload. */
  function request(path: string, fields: Sent = {}, caller: Caller = {}) {
    const timestamp = String(demo.operator.now())
    const { file, ...rest } = fields
    const own = { ...rest, mark: '', app_id: appId, timestamp, _dnu: 'test-device' }
    const form: Record<string, string> = Object.fromEntries(
      Object.entries(own).map(pair => pair.map(String)),
    )
    form.sign = sign(textToSign(form))

    const body = file ? new FormData() : new URLSearchParams()
    for (const [name, value] of Object.entries(form)) body.append(name, value)
    if (file instanceof File && body instanceof FormData) body.append('file', file)
    return demo.app.request(path, {
      method: 'POST',
      body,
      headers: {
        uSign: uSignOf(timestamp),
        'VY-Token': caller.token ?? '',
        'KT-Zone': String(caller.zone ?? ''),
        Cookie: caller.cookie ?? '',
      },
    })
  }

  const ask = async (path: string, fields = {}, caller: Caller = {}): Promise<Answer> =>
    (await request(`/api${path}`, fields, caller)).json()

  /** Signs in as the seeded customer. */
  async function signIn(): Promise<Caller> {
    const { data } = await ask('/login/account', { username: 'demo', password: '123456' })
    return { token: data.token }
  }

  return { ...demo, request, ask, signIn }
}
