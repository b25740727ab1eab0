import { copyText } from '@/platform/device/clipboard'
import { isOffline, noLine } from '@/platform/device/network'
import { dialogOpen, hideLoading, modals, showModal, showToast } from '@/platform/dialog/dialog'
import { redact } from '@/platform/redact'
import { runMode } from '@/platform/run-mode'
import { getData, saveData } from '@/platform/storage'
import { vedarava } from '@/platform/vedarava'
import { useStore } from '@/store'
import {
  briefMessageEndpoints,
  replyCodeExceptions,
  silentEndpoints,
  startupEndpoints,
} from './path-lists'
import type { Answer, Failure, Request } from './line'
import type { ApiReply } from './replies'

/** Logs a reply that isn't a success and shows the dialog that it calls for. */
export function reportReply(answer: Answer, request: Request) {
  const { path } = request
  const reply = answer.body as ApiReply
  const silent = silentEndpoints.has(path)
  if (reply.status === 1) {
    if (path.includes('/login/mini'))
      log(`UID-${(reply.data as { uid?: number })?.uid}`, answer, request)
  } else if (reply.status === 0) {
    const msg = reply.msg ?? ''
    const brief = !runMode.IS_BETA && briefMessageEndpoints.has(path)
    if (!silent) tell(brief ? '' : `${withUid(path)}\n\r `, msg, request)
    log(path, answer, request)
  } else if (reply.status === -1) {
    useStore().setSkeletonShow(false)
    hideLoading()
    const isRenewed = getData('changeToken')
    // A visitor misses nothing that a silent call would bring.
    const isMeant = request.repeats !== 'silently' && (request.headers['VY-Token'] || !silent)
    if (isMeant && !isRenewed && isPresent(request.headers['VY-Token'])) askToLogin(reply.msg)
    log('登录失效', answer, request)
  } else if (!silent && !replyCodeExceptions.get(path)?.includes(reply.status)) {
    // The server's message is not redacted, because it may give a phone number to call.
    const words = reply.msg ? JSON.stringify(reply.msg) : redact(reply)
    tell(`${withUid(path)} `, words, request)
    log(path, answer, request)
  }
}

/** "Login expired" must not affect a newer login, which may come from another tab of the browser. */
const isPresent = (token: string) => token === (getData('userInfo').token ?? '')

function withUid(path: string) {
  const { uid } = useStore().userInfo
  return uid ? `(UID：${uid}) ${path}` : path
}

/** One event, such as a lost line, makes several requests fail, and its dialog opens once. */
const isTold = (words: string) => modals.value.some(({ content }) => content?.endsWith(words))

const addsNoDialog = ({ repeats }: Request, words: string) =>
  repeats === 'silently' || (repeats && dialogOpen.value) || isTold(words)

function tell(source: string, words: string, request: Request) {
  if (addsNoDialog(request, words)) return
  hideLoading()
  showModal({ title: '提示', content: source + words, showCancel: false })
}

let loginExpired: () => void

/** Sets the handler that runs when the customer agrees to log in again. */
export const onLoginExpired = (handler: () => void) => (loginExpired = handler)

/**
 * Several calls often find the login expired at once; `showTokenLose` prevents repeated dialogs. A visitor
 * has no login that could expire, though servers say so.
 */
export async function askToLogin(message: string) {
  if (getData('showTokenLose')) return
  saveData('showTokenLose', true)
  const { token = '' } = getData('userInfo')
  const { confirm } = await showModal({
    title: '温馨提示',
    content: token ? message || '登录失效，请重新登录' : '当前未登录，请点击登录',
  })
  saveData('showTokenLose', false)
  if (confirm && isPresent(token)) loginExpired()
}

export const isTimeout = ({ errMsg }: Failure) => /fail.*time.*out|ERR_TIMED_OUT/s.test(errMsg)

/** Reports a call that got no usable reply: a network or HTTP error, an HTML page or malformed data. */
export function reportFailure(failure: Failure, request: Request) {
  const { path } = request
  hideLoading()
  useStore().setSkeletonShow(false)
  if (isTimeout(failure)) {
    useStore().setIsAudit(false)
    if (startupEndpoints.has(path) && !request.repeats) startAnew()
    else log(path, failure, request)
    return
  }
  log(path, failure, request)
  // A server on this very machine answers all the same.
  if (isOffline() && !failure.statusCode) return tell('', noLine, request)
  const message = (failure.statusCode ?? 0) >= 500 ? '服务器开小差了' : '请求错误啦'
  const words = `${message}，请将信息复制给开发人员查看`
  if (!addsNoDialog(request, words)) offerCopy(path + words, record(failure, request))
}

export const logMisfit = (failure: Failure, request: Request) => log(request.path, failure, request)

let startsAnew = false

/** Several calls often time out together, and one alert is enough. */
function startAnew() {
  if (startsAnew) return
  startsAnew = true
  alert('接口超时！')
  location.reload()
}

async function offerCopy(content: string, details: unknown) {
  const { confirm } = await showModal({ title: '提示', content, confirmText: '一键复制' })
  if (confirm && (await copyText(redact(details)))) showToast('复制成功')
}

/** The result and its request for the log, with login codes masked. */
function record(result: Answer | Failure, { path, fields, headers }: Request) {
  const secrets = path === '/login/app' ? ['code', 'json'] : ['code']
  const hidden = secrets.filter(name => fields[name]).map(name => [name, '***'])
  return {
    ...result,
    request: { path, fields: { ...fields, ...Object.fromEntries(hidden) }, headers },
  }
}

const log = (tag: string, result: Answer | Failure, request: Request) =>
  vedarava.log(tag, record(result, request))
