import { ref } from 'vue'
import { StepEnded, type ApiReply } from '@/api/service'
import {
  showModal,
  showToast,
  type ModalOptions,
  type ToastOptions,
} from '@/platform/dialog/dialog'
import { userIsLogin } from '../session'

export { busy } from '@/platform/dialog/dialog'

/**
 * What a tap sets off. A second tap does nothing until the first has ended, however it ends. The steps
 * below end the action where the customer or the server says no:
 *
 *     const remove = useAction(async (id: string) => {
 *       await signedIn()
 *       await agreed('确定要删除吗？')
 *       accepted(await busy('删除中...', () => addressRemove({ id })))
 *       await told('删除成功')
 *       back()
 *     })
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

/** Ends the action with a toast unless there is a value. */
export function need(value: unknown, message: string): asserts value {
  if (value) return
  showToast(message)
  throw new StepEnded(message)
}

export async function signedIn(options?: Parameters<typeof userIsLogin>[0]) {
  if (!(await userIsLogin(options))) throw new StepEnded('signed out')
}

export async function agreed(content: string, options: ModalOptions = {}) {
  const answer = await showModal({ title: '提示', content, ...options })
  if (!answer.confirm) throw new StepEnded('refused')
  return answer
}

/** The data of a reply that says yes; the customer has been told of any other. */
export function accepted<T>(reply: ApiReply<T> | undefined): T {
  if (reply?.status !== 1) throw new StepEnded(reply)
  return reply.data
}

export const pause = (milliseconds: number) =>
  new Promise<void>(resolve => setTimeout(resolve, milliseconds))

/** Leaves a toast time to be read before the next step. */
export const told = (text: string, options: ToastOptions = {}) =>
  showToast(text, { duration: 1500, ...options })
