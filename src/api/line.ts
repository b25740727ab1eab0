import { breath } from '@/platform/quiet'
import { getData, saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import { apiHost, getCommonParams, type RequestOptions } from './common-params'
import { clockOffset } from './server-clock'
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
  repeats?: boolean | 'silently'
}

const timeLimit = 15_000

const builtHost = apiHost()
const builtProvider = String(getData('provider'))

/** The host is fixed at start-up, except that testers of a beta build can switch it at run time. */
const baseUrl = () =>
  getData('is_debug') && builtHost === systemService.apiHostBeta ? apiHost() : builtHost

function begin(path: string, fields: Fields, options: RequestOptions) {
  const { headerParams, postDataParams } = getCommonParams(fields, {}, options)
  headerParams['VY-Provider'] = builtProvider
  const request: Request = { path, fields: postDataParams, headers: headerParams }
  return { request, offset: clockOffset(), answer: transmit(request, options.apiHeader) }
}

/** Requests sent by `sendEarly` that no `post` has claimed yet. */
const early = new Map<string, ReturnType<typeof begin>>()

const question = (path: string, fields: Fields, zone_id = getData('zone_id')) =>
  [path, encode(fields), zone_id, getData('userInfo').token].join()

/** An early request is not reused if the server has since corrected its operator mark or its time. */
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
  // Whoever asks for it hears of a failure.
  sent.answer.catch(() => {})
  setTimeout(forget, 10_000)
  return sent.answer
}

/** Before a new start, which would otherwise be given the failures of the last one. */
export const forgetEarly = () => early.clear()

/**
 * Replies that have come before they were asked for would otherwise all be worked on at a stretch, and
 * the phone could answer no tap meanwhile.
 */
const inTaskOfItsOwn = ({ request, answer }: ReturnType<typeof begin>) => ({
  request,
  answer: answer.finally(breath),
})

/** Sends a request, or reuses the same one sent by `sendEarly`. */
export function send(path: string, fields: Fields, options: RequestOptions) {
  const key = question(path, fields, options.zone_id)
  const sent = sentEarly(key)
  early.delete(key)
  return sent ? inTaskOfItsOwn(sent) : begin(path, fields, options)
}

async function transmit({ path, fields, headers }: Request, prefix = '/api'): Promise<Answer> {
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
    // Many web views report a timeout as an abort, so the signal is checked instead of the error.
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

/** Lists are sent comma-separated, exactly as they are signed. Null fields are left out. */
export function encode(fields: Fields) {
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(fields)) {
    if (value === null) continue
    form.append(name, Array.isArray(value) ? listText(value) : String(value))
  }
  return form
}
