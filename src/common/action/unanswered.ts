import { serverTime } from '@/api/server-clock'
import { SignedOut, StepEnded, type ApiReply } from '@/api/service'
import { showModal } from '@/platform/dialog/dialog'
import { getData, saveData } from '../fun'
import { minuteOf } from '../mixin'
import { submitted } from '.'

declare module '@/platform/storage' {
  interface Stored {
    /** When requests were sent that got no clear reply, in Unix seconds. It outlasts a restart. */
    unansweredRequests: Record<string, number>
  }
}

const notes = () => getData('unansweredRequests') || {}

/** Without a time, the note is removed. */
function note(key: string, at?: number) {
  const others = Object.entries(notes()).filter(([name]) => name !== key)
  saveData('unansweredRequests', Object.fromEntries(at ? [...others, [key, at]] : others))
}

/**
 * Sends a request that must not be repeated unknowingly, because the server can't recognise a
 * repeat. If the reply doesn't tell what became of it, the result is undefined and a note stays.
 */
export async function sendNoted<T>(
  key: string,
  send: () => Promise<ApiReply<T>>,
  isComplete: (data: T) => unknown = () => true,
) {
  const earlier = notes()[key]
  note(key, serverTime())
  const reply = await send().catch(failure => {
    if (!(failure instanceof SignedOut)) return undefined
    note(key, earlier)
    throw failure
  })
  // A gateway's error page has no status.
  if (typeof reply?.status !== 'number') return undefined
  if (reply.status === 1 && !isComplete(reply.data)) return undefined
  // A refusal says nothing about an earlier request, which may even be its cause.
  note(key, reply.status === 1 ? undefined : earlier)
  return reply
}

export interface NotedForm<T> {
  /** The caption of the indicator. */
  text?: string
  isComplete?: (data: T) => unknown
}

/** Sends a form that way, behind an indicator. A refusal or a lost reply ends the action. */
export const submitNoted = <T>(
  key: string,
  send: () => Promise<ApiReply<T>>,
  { text, isComplete }: NotedForm<T> = {},
) =>
  submitted(async () => {
    const reply = await sendNoted(key, send, isComplete)
    if (!reply) throw new StepEnded('unanswered')
    return reply
  }, text)

export interface Warning {
  title: string
  /** The caption of the button that sends again. */
  again: string
  /** The button that leads to where the customer can see the outcome, if the app shows it anywhere. */
  look?: [caption: string, open: () => unknown]
}

/**
 * Warns of an unanswered request, and throws unless the customer wants to send it again. Resolves
 * to false at once if there is none.
 */
export async function agreedToRepeat(key: string, { title, again, look }: Warning) {
  const sentAt = notes()[key]
  if (!sentAt) return false
  const buttons = [
    ...(look ? [{ text: look[0] }] : []),
    { text: again, color: 'var(--text-1)' },
    { text: '取消', color: 'var(--text-3)' },
  ]
  const { index } = await showModal({
    title,
    content: `${minuteOf(sentAt)} 的提交没有收到回复，可能已经成功。再次提交可能会重复。`,
    buttons,
  })
  const answer = buttons[index]?.text
  if (look && answer === look[0]) look[1]()
  if (answer !== again) throw new StepEnded('refused')
  return true
}
