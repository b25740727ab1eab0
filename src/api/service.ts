import { dialogOpen, hideLoading, showModal, showToast } from '@/platform/dialog/dialog'
import { copyText } from '@/platform/device/clipboard'
import { events } from '@/platform/events'
import { getData, saveData } from '@/platform/storage'
import { vedarava } from '@/platform/vedarava'
import { systemService } from '@/settings'
import { useStore } from '@/store'
import { apiHost, getCommonParams, type RequestOptions } from './common-params'
import {
  briefMessageEndpoints,
  replyCodeExceptions,
  silentEndpoints,
  startupEndpoints,
} from './path-lists'
import { redact } from './redact'
import { listText, type Fields } from './signJiami'

declare module '@/platform/events' {
  interface AppEvents {
    /** Review mode was switched. */
    isAudit: boolean
  }
}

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

interface Failure {
  errMsg: string
  statusCode?: number
  body?: unknown
}

export interface PostOptions extends RequestOptions {
  /** The call repeats by itself: while a dialog is open, its failure opens no other. */
  repeats?: boolean
}

interface Request {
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

let loginExpired: () => void

/** What happens when the customer agrees to log in anew. */
export const onLoginExpired = (handler: () => void) => (loginExpired = handler)

export async function post<T = unknown>(
  path: string,
  fields: Fields = {},
  options: PostOptions = {},
): Promise<ApiReply<T>> {
  const { headerParams, postDataParams } = getCommonParams(fields, {}, options)
  headerParams['VY-Provider'] = builtProvider
  const request = {
    path,
    fields: postDataParams,
    headers: headerParams,
    repeats: options.repeats,
  }

  const { status, body } = await send(request, options.apiHeader).catch((failure: Failure) => {
    reportFailure(failure, request)
    throw new StepEnded(failure)
  })
  useStore().setSkeletonShow(true)
  if (typeof body === 'string' && body.includes('<!DOCTYPE')) {
    reportFailure({ errMsg: 'request:ok', statusCode: status, body }, request)
  } else {
    reportReply(body as ApiReply, request)
  }
  return body as ApiReply<T>
}

async function send({ path, fields, headers }: Request, prefix = '/api') {
  let response: Response
  let text: string
  try {
    response = await fetch(baseUrl() + prefix + path, {
      method: 'POST',
      headers,
      body: encode(fields),
      signal: AbortSignal.timeout(timeLimit),
    })
    text = await response.text()
  } catch (error) {
    const late = error instanceof DOMException && error.name === 'TimeoutError'
    throw { errMsg: late ? 'request:fail timeout' : `request:fail ${error}` } satisfies Failure
  }
  const body = parse(text)
  if (!response.ok) {
    throw { errMsg: 'request:fail', statusCode: response.status, body } satisfies Failure
  }
  const serverTime = parseInt(response.headers.get('dateutc') ?? '')
  saveData('differenceTime', serverTime - Math.floor(Date.now() / 1000))
  return { status: response.status, body: body ?? {} }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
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

function reportReply(reply: ApiReply, request: Request) {
  const { path } = request
  const silent = silentEndpoints.has(path)
  if (reply.status === 1) {
    if (path.includes('/login/mini'))
      log(`UID-${(reply.data as { uid?: number })?.uid}`, reply, request)
  } else if (reply.status === 0) {
    if (!silent) {
      const brief = !systemService.IS_BETA && briefMessageEndpoints.has(path)
      tell(brief ? reply.msg : `${withUid(path)}\n\r ${reply.msg}`)
    }
    log(path, reply, request)
  } else if (reply.status === -1) {
    useStore().setSkeletonShow(false)
    hideLoading()
    if (!silent && !getData('changeToken') && !getData('showTokenLose')) askToLogin(reply.msg)
    log('登录失效', reply, request)
  } else if (!silent && !replyCodeExceptions.get(path)?.includes(reply.status)) {
    tell(`${withUid(path)} ${JSON.stringify(reply.msg || reply)}`)
    log(path, reply, request)
  }
}

function withUid(path: string) {
  const { uid } = useStore().userInfo
  return uid ? `(UID：${uid}) ${path}` : path
}

function tell(content: string) {
  hideLoading()
  showModal({ title: '提示', content, showCancel: false })
}

/** Several calls often expire together: one question is enough. */
export async function askToLogin(message: string) {
  saveData('showTokenLose', true)
  const { confirm } = await showModal({
    title: '温馨提示',
    content: message || '登录失效，请重新登录',
  })
  saveData('showTokenLose', false)
  if (confirm) loginExpired()
}

function reportFailure(failure: Failure, request: Request) {
  const { path } = request
  hideLoading()
  useStore().setSkeletonShow(false)
  if (/fail.*time.*out|ERR_TIMED_OUT/s.test(failure.errMsg)) {
    leaveReviewMode()
    if (startupEndpoints.has(path)) {
      alert('接口超时！')
      location.reload()
      return
    }
    log(path, failure, request)
    return
  }
  const message = (failure.statusCode ?? 0) >= 500 ? '服务器开小差了' : '请求错误啦'
  log(path, failure, request)
  if (request.repeats && dialogOpen.value) return
  offerCopy(`${path}${message}，请将信息复制给开发人员查看`, record(failure, request))
}

function leaveReviewMode() {
  events.emit('isAudit', false)
  saveData('isAudit', false)
  useStore().setIsAudit(false)
}

async function offerCopy(content: string, details: unknown) {
  const { confirm } = await showModal({ title: '提示', content, confirmText: '一键复制' })
  if (confirm && (await copyText(JSON.stringify(details)))) showToast('复制成功')
}

const record = (result: unknown, { path, fields, headers }: Request) => ({
  result: redact(result),
  request: {
    path,
    fields: redact(fields, path === '/login/app' ? ['code', 'json'] : ['code']),
    headers: redact(headers),
  },
})

const log = (tag: string, result: unknown, request: Request) =>
  vedarava.log(tag, record(result, request))
