import { md5 } from 'js-md5'
import { getGuestCommonGettime } from '@/api/api-list'
import { serverTime } from '@/api/server-clock'
import { SignedOut, StepEnded, type ApiReply } from '@/api/service'
import { isOffline, noLine } from '@/platform/device/network'
import { showModal } from '@/platform/dialog/dialog'
import { stayDuring } from '@/platform/stack/stack'
import { getData, goto, goto1, saveData } from '../fun'
import { unlessEnded } from '../loading/reply'
import { minuteOf } from '../mixin'
import type { Entered } from '../screen'
import { agreed, busy, need, tellOfNoReply } from '.'

declare module '@/platform/storage' {
  interface Stored {
    /** Requests that got no clear reply. A former build has stored only their time. */
    unansweredRequests: Record<string, Sent | number>
  }
}

interface Sent {
  /** In Unix seconds. */
  at: number
  /** A digest of what was entered, if it is known. */
  held?: string
}

/** A restart may turn numbers into texts, and shows a picture from the server. */
const digest = (entered: unknown) =>
  md5(
    JSON.stringify([entered], (_, part) =>
      typeof part === 'number' ? String(part) : (part?.stored ?? part),
    ),
  )

const notes = () => getData('unansweredRequests') || {}

/** Without a request, the note is removed. */
function note(key: string, sent?: Sent) {
  const others = Object.entries(notes()).filter(([name]) => name !== key)
  saveData('unansweredRequests', Object.fromEntries(sent ? [...others, [key, sent]] : others))
}

/** The customer gives up what was entered. What comes next is nothing that was sent before. */
export function giveUp({ name, forget }: Entered) {
  note(name)
  forget()
}

export interface Warning {
  title: string
  /** The caption of the button that sends again. */
  again: string
  /** The caption of the button that leads to the outcome, if the app shows it anywhere. */
  look?: string
  /** Leads there by the way given, over the form or in its place. Without `look`, it closes the form. */
  open: (go: typeof goto) => unknown
  /** What the question would have told besides. */
  doubts?: string[]
}

interface Creation<T, Prepared> {
  /** Names what is created. By default, it is named by what was entered for it. */
  key?: string
  /** What the customer has entered for it. A success ends that. */
  entered?: Entered
  /** Asked in place of the question after a request without a reply, which may have created the same. */
  warning: Warning
  question?: Parameters<typeof agreed>
  /** For uploads and the like. If they fail, nothing was sent. */
  prepare?: () => Promise<Prepared>
  send: (prepared: Prepared) => Promise<ApiReply<T>>
  /** Whether a success names what was created. Without that, nobody can know what became of it. */
  isComplete?: (data: T) => unknown
  /** The caption of the indicator. */
  text?: string
  /** Tells that no reply came. */
  lost?: () => unknown
}

/** Ends the action unless the customer agrees to send it, perhaps once more. */
async function confirm(
  { title, again, look, open, doubts = [] }: Warning,
  sentAt: number,
  over: () => unknown,
) {
  const buttons = [
    ...(look ? [{ text: look, act: () => open(goto) }] : []),
    { text: again },
    { text: '已经成功', act: over },
    { text: '取消', color: 'var(--text-3)' },
  ]
  const { index } = await showModal({
    title,
    content: [
      `${minuteOf(sentAt)} 的提交没有收到回复，可能已经成功。再次提交可能会重复。`,
      ...doubts,
    ].join('\n'),
    buttons: buttons.map(({ text, color = 'var(--text-1)' }) => ({ text, color })),
  })
  const answer = buttons[index]
  answer?.act?.()
  if (answer?.text !== again) throw new StepEnded('refused')
}

/** Ends the action without a line. A server on this very machine still answers then. */
export async function needLine() {
  need(!isOffline() || (await getGuestCommonGettime().catch(unlessEnded)), noLine)
}

/**
 * Creates or pays something that the server can't recognise when it is sent twice. Resolves with a clear
 * answer, which may be a refusal. A lost reply ends the action, and a note of it stays until the customer
 * knows what became of it.
 */
export async function sendOnce<T, Prepared = void>({
  entered,
  key = entered?.name ?? '',
  warning,
  question,
  prepare,
  send,
  isComplete = () => true,
  text = '提交中...',
  lost = tellOfNoReply,
}: Creation<T, Prepared>): Promise<ApiReply<T>> {
  const noted = notes()[key]
  const earlier = typeof noted === 'number' ? { at: noted } : noted
  const end = () => {
    note(key)
    entered?.forget()
  }
  /** The form closes as after a success, unless it holds something else by now, or may do so. */
  function over() {
    if (earlier?.held === digest(entered?.value)) {
      end()
      warning.open(goto1)
    } else {
      note(key)
      if (warning.look) warning.open(goto)
    }
  }
  if (earlier) await confirm(warning, earlier.at, over)
  else if (question) await agreed(...question)
  await needLine()
  const prepared = (await prepare?.()) as Prepared

  function request() {
    // If this fails at once, nothing was sent.
    const sending = send(prepared)
    note(key, { at: serverTime(), held: digest(entered?.value) })
    return sending
  }
  // Going back would hide the outcome from the customer.
  const reply = await stayDuring(() => busy(text, request)).catch(failure => {
    if (failure instanceof SignedOut) note(key, earlier)
    // Any other error is the app's own, and no lost reply.
    else if (failure instanceof StepEnded) return undefined
    throw failure
  })
  // A gateway's error page has no status.
  const isClear =
    typeof reply?.status === 'number' && (reply.status !== 1 || isComplete(reply.data))
  if (!isClear) {
    await lost()
    throw new StepEnded('unanswered')
  }
  if (reply.status === 1) end()
  // A refusal says nothing about an earlier request, which may even be its cause.
  else note(key, earlier)
  return reply
}
