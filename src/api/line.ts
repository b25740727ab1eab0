import { getData, saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import { apiHost, clockOffset, getCommonParams, type RequestOptions } from './common-params'
import { listText, type Fields } from './signJiami'

export interface Answer {
  statusCode: number
  headers: Record<string, string>
  body: unknown
}

export interface Failure extends Partial<Answer> {
  errMsg: string
}

export interface Request {
  path: string
  fields: Fields
  headers: Record<string, string>
  repeats?: boolean
}

const timeLimit = 15_000

const builtHost = apiHost()
const builtProvider = String(getData('provider'))

/** The host is fixed when the app starts, but for testers who change it as they go. */
const baseUrl = () =>
  getData('is_debug') && builtHost === systemService.apiHostBeta ? apiHost() : builtHost

function begin(path: string, fields: Fields, options: RequestOptions) {
  const { headerParams, postDataParams } = getCommonParams(fields, {}, options)
  headerParams['VY-Provider'] = builtProvider
  const request: Request = { path, fields: postDataParams, headers: headerParams }
  return { request, offset: clockOffset(), answer: send(request, options.apiHeader) }
}

/** Requests on the way whose replies nobody has asked for yet. */
const early = new Map<string, ReturnType<typeof begin>>()

const question = (path: string, fields: Fields, zone_id = getData('zone_id')) =>
  [path, encode(fields), zone_id, getData('userInfo').token].join()

/** One that left under a mark or a time which the server has corrected since counts as not sent. */
function sentEarly(key: string) {
  const sent = early.get(key)
  if (!sent || Math.abs(sent.offset - clockOffset()) > 60) return undefined
  const { mark } = sent.request.fields
  return !mark || mark === getData('auth_id') ? sent : undefined
}

/** Sends a request that `post` is going to make soon, so that the reply is there when it does. */
export function sendEarly(path: string, fields: Fields = {}, options: RequestOptions = {}) {
  const key = question(path, fields, options.zone_id)
  const known = sentEarly(key)
  if (known) return known.answer
  const sent = begin(path, fields, options)
  const forget = () => early.get(key) === sent && early.delete(key)
  early.set(key, sent)
  // Whoever wants the reply then asks anew.
  sent.answer.catch(forget)
  setTimeout(forget, 10_000)
  return sent.answer
}

/** Sends a request, unless it is on its way already. */
export function ask(path: string, fields: Fields, options: RequestOptions) {
  const key = question(path, fields, options.zone_id)
  const sent = sentEarly(key) ?? begin(path, fields, options)
  early.delete(key)
  return sent
}

async function send({ path, fields, headers }: Request, prefix = '/api'): Promise<Answer> {
  let response: Response
  let text: string
  const signal = AbortSignal.timeout(timeLimit)
  try {
    response = await fetch(baseUrl() + prefix + path, {
      method: 'POST',
      headers,
      body: encode(fields),
      signal,
    })
    text = await response.text()
  } catch (error) {
    // Many web views call a time-out an abort: only the signal tells for certain.
    throw { errMsg: `request:fail ${signal.aborted ? 'timeout' : error}` } satisfies Failure
  }
  const answer = {
    statusCode: response.status,
    headers: Object.fromEntries(response.headers),
    body: parse(text),
  }
  if (!response.ok) throw { errMsg: 'request:fail', ...answer } satisfies Failure
  const serverTime = parseInt(response.headers.get('dateutc') ?? '')
  saveData('differenceTime', serverTime - Math.floor(Date.now() / 1000))
  return answer
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text) ?? {}
  } catch {
    return text
  }
}

/** Lists travel as they are signed, their entries joined by a comma; a null stays away. */
export function encode(fields: Fields) {
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(fields)) {
    if (value === null) continue
    form.append(name, Array.isArray(value) ? listText(value) : String(value))
  }
  return form
}
