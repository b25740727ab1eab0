import { getData, saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import { apiHost, getCommonParams, type RequestOptions } from './common-params'
import { reportFailure, reportReply } from './reports'
import { listText, type Fields } from './signJiami'

/** What the server answers. Callers act on status 1; everything else the customer has been told here. */
export interface ApiReply<T = unknown> {
  status: number
  msg: string
  data: T
  /** The size of a page, on lists. */
  per?: number
}

/** A step that ended early, after the customer was told why. Whoever is not prepared for it just stops. */
export class StepEnded extends Error {
  constructor(readonly reason?: unknown) {
    super('step ended')
  }
}

export interface Answer {
  statusCode: number
  headers: Record<string, string>
  body: unknown
}

export interface Failure extends Partial<Answer> {
  errMsg: string
}

export interface PostOptions extends RequestOptions {
  /** The call repeats, or runs beside others: while a dialog is open, its failure opens no other. */
  repeats?: boolean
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

function begin(path: string, fields: Fields, options: PostOptions) {
  const { headerParams, postDataParams } = getCommonParams(fields, {}, options)
  headerParams['VY-Provider'] = builtProvider
  const request: Request = { path, fields: postDataParams, headers: headerParams }
  return { request, answer: send(request, options.apiHeader) }
}

/** Requests on the way whose replies nobody has asked for yet. */
const early = new Map<string, ReturnType<typeof begin>>()

const question = (path: string, fields: Fields, zone_id = getData('zone_id')) =>
  [path, encode(fields), zone_id, getData('userInfo').token].join()

/** Sends a request that `post` is going to make soon, so that the reply is there when it does. */
export function sendEarly(path: string, fields: Fields = {}) {
  const key = question(path, fields)
  if (early.has(key)) return
  const sent = begin(path, fields, {})
  const forget = () => early.get(key) === sent && early.delete(key)
  early.set(key, sent)
  // Whoever wants the reply then asks anew.
  sent.answer.catch(forget)
  setTimeout(forget, 10_000)
}

export async function post<T = unknown>(
  path: string,
  fields: Fields = {},
  options: PostOptions = {},
): Promise<ApiReply<T>> {
  const key = question(path, fields, options.zone_id)
  const { request, answer } = early.get(key) ?? begin(path, fields, options)
  early.delete(key)
  request.repeats = options.repeats

  const reply = await answer.catch((failure: Failure) => {
    reportFailure(failure, request)
    throw new StepEnded(failure)
  })
  useStore().setSkeletonShow(true)
  if (typeof reply.body === 'string' && /<!doctype/i.test(reply.body)) {
    reportFailure({ errMsg: 'request:ok', ...reply }, request)
  } else {
    reportReply(reply, request)
  }
  return reply.body as ApiReply<T>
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
