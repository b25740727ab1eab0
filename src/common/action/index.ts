import { ref } from 'vue'
import { after, SignedOut, StepEnded, type ApiReply } from '@/api/service'
import {
  busy,
  dialogOpen,
  showModal,
  showToast,
  type ModalOptions,
  type ToastOptions,
} from '@/platform/dialog/dialog'
import { top } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import { jumpIndexPage } from '../fun'
import { pause } from '../rate'
import { userIsLogin, type GateOptions } from '../session'

export { busy, pause }

/**
 * Wraps a tap handler so that further taps are ignored until it has finished or failed. The helpers
 * below end the action early when the customer or the server says no:
 *
 *     const remove = useAction(async (id: string) => {
 *       await signedIn()
 *       await agreed('确定要删除吗？')
 *       accepted(await busy('删除中...', () => addressRemove({ id })))
 *       await told('删除成功')
 *       leave()
 *     })
 *
 * The customer may have gone elsewhere by the end, so an action goes on by `useLeave` or `useWays`.
 */
export function useAction<A extends unknown[]>(steps: (...args: A) => unknown) {
  const running = ref(false)
  async function run(...args: A) {
    if (running.value) return
    running.value = true
    try {
      await steps(...args)
    } finally {
      running.value = false
    }
  }
  return Object.assign(run, { running })
}

/**
 * Brings a field of the open form into sight, with the cursor in it. Its row has the name as `data-needed`,
 * which also marks it as one that can't be left out.
 */
export function goToField(name: Code) {
  const screen = top.value?.scroller?.parentElement
  const row = screen?.querySelector<HTMLElement>(`[data-needed="${CSS.escape(String(name))}"]`)
  if (!row) return
  row.scrollIntoView({ block: 'center', behavior: 'smooth' })
  const parts = [row, ...row.querySelectorAll<HTMLElement>('*')]
  const entry = parts.find(part => part.matches('input, textarea'))
  const next = entry ?? parts.find(({ tabIndex }) => tabIndex >= 0)
  next?.focus({ preventScroll: true })
}

/** Ends the action with a toast if `value` is falsy, and leads to the field where it is missing. */
export function need(
  value: unknown,
  message: string,
  field?: Code,
  options?: ToastOptions,
): asserts value {
  if (value) return
  showToast(message, options)
  if (field) goToField(field)
  throw new StepEnded(message)
}

export async function signedIn(options?: GateOptions) {
  if (!(await userIsLogin(options))) throw new SignedOut('signed out')
}

/** For a screen that shows visitors nothing. */
export const orHome: GateOptions = { declined: jumpIndexPage }

/**
 * Wraps what a screen asks the server in the customer's name. Visitors are asked to log in before that,
 * and those who turn back find a failed load, which asks them again. A renewal that nobody has asked for
 * asks nobody to log in.
 */
export const asCustomer = <Question extends unknown[], Answer>(
  ask: (...question: Question) => Promise<Answer>,
  options?: GateOptions,
) => after(() => signedIn(options), ask)

export async function agreed(content: string, options: ModalOptions = {}) {
  const answer = await showModal({ title: '提示', content, ...options })
  if (!answer.confirm) throw new StepEnded('refused')
  return answer
}

/** Returns a successful reply's data. Any other reply, already reported, ends the action. */
export function accepted<T>(reply: ApiReply<T> | undefined): T {
  if (reply?.status !== 1) throw new StepEnded(reply)
  return reply.data
}

/**
 * Tells that a request may have arrived although no reply came. The request layer has a dialog for
 * most failures, but none for a timeout.
 */
export function tellOfNoReply(request = '') {
  if (!dialogOpen.value) showToast(`没有收到回复，${request}可能已经提交`)
}

/** Tells that a question got no answer, unless a text or a dialog has told why. Then the action ends. */
export function unanswered(failure: unknown): never {
  const isSilent = failure instanceof StepEnded && typeof failure.reason !== 'string'
  if (isSilent && !(failure instanceof SignedOut) && !dialogOpen.value)
    showToast('没有加载出来，请重试')
  throw failure
}

/** Sends a form. */
export const answered = <T>(send: () => Promise<ApiReply<T>>, text = '提交中...', mask?: boolean) =>
  busy(text, send, mask).catch(failure => {
    if (!(failure instanceof SignedOut)) tellOfNoReply()
    throw failure
  })

/** The same, where any answer but a success ends the action. */
export const submitted = async <T>(
  send: () => Promise<ApiReply<T>>,
  text?: string,
  mask?: boolean,
) => accepted(await answered(send, text, mask))

/** Shows a toast and resolves once the customer has had time to read it. */
export const told = (text: string, options: ToastOptions = {}) =>
  showToast(text, { duration: 1500, ...options })
