import { serverTime } from '@/api/server-clock'
import { SignedOut, StepEnded, type ApiReply } from '@/api/service'
import { showModal } from '@/platform/dialog/dialog'
import { stayDuring } from '@/platform/stack/stack'
import { getData, goto, goto1, saveData } from '../fun'
import { minuteOf } from '../mixin'
import type { Entered } from '../screen'
import { agreed, busy, tellOfNoReply } from '.'

declare module '@/platform/storage' {
  interface Stored {
    /** When requests were sent that got no clear reply, in Unix seconds. It outlasts a restart. */
    unansweredRequests: Record<string, number>
  }
}

/** What was entered when no reply came. After a restart, it counts as unchanged. */
const unheard = new Map<string, string>()

const notes = () => getData('unansweredRequests') || {}

/** Without a time, the note is removed. */
function note(key: string, at?: number) {
  const others = Object.entries(notes()).filter(([name]) => name !== key)
  saveData('unansweredRequests', Object.fromEntries(at ? [...others, [key, at]] : others))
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
async function confirm({ title, again, look, open }: Warning, sentAt: number, over: () => unknown) {
  const buttons = [
    ...(look ? [{ text: look, act: () => open(goto) }] : []),
    { text: again },
    { text: '已经成功', act: over },
    { text: '取消', color: 'var(--text-3)' },
  ]
  const { index } = await showModal({
    title,
    content: `${minuteOf(sentAt)} 的提交没有收到回复，可能已经成功。再次提交可能会重复。`,
    buttons: buttons.map(({ text, color = 'var(--text-1)' }) => ({ text, color })),
  })
  const answer = buttons[index]
  answer?.act?.()
  if (answer?.text !== again) throw new StepEnded('refused')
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
  const earlier = notes()[key]
  const end = () => {
    note(key)
    entered?.forget()
  }
  const held = () => JSON.stringify(entered?.value)
  /** The form closes as after a success, unless it holds something else by now. */
  function over() {
    if ((unheard.get(key) ?? held()) === held()) {
      end()
      warning.open(goto1)
    } else {
      note(key)
      if (warning.look) warning.open(goto)
    }
  }
  if (earlier) await confirm(warning, earlier, over)
  else if (question) await agreed(...question)
  const prepared = (await prepare?.()) as Prepared

  note(key, serverTime())
  // Going back would hide the outcome from the customer.
  const reply = await stayDuring(() => busy(text, () => send(prepared))).catch(failure => {
    if (!(failure instanceof SignedOut)) return undefined
    note(key, earlier)
    throw failure
  })
  // A gateway's error page has no status.
  const isClear =
    typeof reply?.status === 'number' && (reply.status !== 1 || isComplete(reply.data))
  if (!isClear) {
    unheard.set(key, held())
    await lost()
    throw new StepEnded('unanswered')
  }
  if (reply.status === 1) end()
  // A refusal says nothing about an earlier request, which may even be its cause.
  else note(key, earlier)
  return reply
}
