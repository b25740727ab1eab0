import { onUnmounted, ref, shallowRef, watch } from 'vue'
import { serverTime } from '@/api/server-clock'
import { busy, need, useAction } from '@/common/action'
import { socket } from '@/common/chat/socket'
import { uuid } from '@/common/fun'
import { useDelay, useEvent, useRepeat, useShown } from '@/common/screen'
import { parseJson, same } from '@/common/values'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { readMessage, type Content, type Message } from './content'
import * as talk from './conversation'
import { outbox } from './outbox'

const patience = talk.PATIENCE * 1000

/** The messages sent over the present connection, which are not sent again. */
const sent = new Set<string>()
/** Those written while there was none, by uuid. They can't have arrived yet. */
const untried = new Map<string, talk.Entry>()
const isUntried = ({ uuid = '' }: talk.Entry) => untried.has(uuid)

function post({ uid, uuid = '', group_id = '', messageType, content }: talk.Entry) {
  if (!socket.socketOpen || !same(useStore().userInfo.uid, uid)) return
  sent.add(uuid)
  socket.saySend(group_id, messageType, content, uuid)
}

// The customer may have left the chat by the time there is a connection again.
watch(
  () => socket.socketOpen,
  isOpen => {
    sent.clear()
    if (!isOpen) return
    untried.forEach(post)
    untried.clear()
  },
)

/** One group's chat, for the screen that shows it. */
export function useChat(group_id: Code) {
  const store = useStore()
  const { uid = 0, avatar_url } = store.userInfo
  const shown = useShown()
  const delay = useDelay()

  const isMine = (message: Message) => same(message.uid, uid)

  const unconfirmed = outbox.of(group_id, uid)
  // Whoever comes back to a message that has not arrived wants it to be tried again.
  unconfirmed.forEach(({ uuid = '' }) => sent.delete(uuid))
  const chat = shallowRef(talk.opened(unconfirmed))
  const now = ref(serverTime())
  const tick = () => void (now.value = serverTime())
  useRepeat(60_000, tick).start()

  function update(next: talk.Conversation) {
    const left = talk.waiting(next)
    outbox.drop(talk.waiting(chat.value).filter(copy => !left.includes(copy)))
    chat.value = next
  }

  /** The request for a page of history. Without one, a page is for another chat. */
  let asked: { hasCome: Promise<boolean>; end: (hasCome: boolean) => void } | undefined
  /** Whether the newest page has come over the present connection, so that no message is missing. */
  let isCurrent = false
  /** Messages that came before that page did. Others may be missing between them and the rest. */
  let early: Message[] = []

  /** Resolves with false if the connection breaks or the customer turns away before the reply. */
  function ask(page: number) {
    if (asked) return asked.hasCome
    let resolve!: (hasCome: boolean) => void
    const hasCome = new Promise<boolean>(settle => (resolve = settle))
    const end = (came: boolean) => {
      asked = undefined
      resolve(came)
    }
    asked = { hasCome, end }
    socket.groupSend(group_id, page)
    return hasCome
  }

  const nextPage = () => ask(chat.value.page + 1)

  useEvent('chat', ({ data }) => {
    const page = parseJson<{ data?: talk.HistoryPage | null }>(data, {}).data
    if (!asked || !page) return
    const isForeign = talk
      .messagesOf(page)
      .some(message => message.group_id && !same(message.group_id, group_id))
    if (isForeign) return
    if (isCurrent) update(talk.withOlder(chat.value, page, uid))
    else update(talk.withNewest(chat.value, page, uid, early))
    isCurrent = true
    early = []
    asked.end(true)
  })

  useEvent('say', ({ data }) => {
    const message = readMessage(parseJson<{ data?: unknown }>(data, {}).data)
    if (!message || !same(message.group_id, group_id)) return
    // Only others' messages show their age, and a new time redraws the whole chat.
    if (!isMine(message)) tick()
    const next = talk.withMessage(chat.value, message, uid)
    if (!isCurrent && next !== chat.value) early.push(message)
    update(next)
  })

  const unsent = () => talk.waiting(chat.value).filter(({ uuid = '' }) => !sent.has(uuid))
  const isUnsure = (copy: talk.Entry) => !talk.reachesBack(chat.value, copy)

  /** Loads what was missed, then sends the messages that a broken connection has swallowed. */
  async function catchUp() {
    if (!isCurrent && !(await ask(1))) return
    while (unsent().some(isUnsure)) if (!(await nextPage())) return
    unsent().forEach(post)
  }

  watch(
    [() => socket.socketOpen, shown],
    ([isOpen, isShown]) => {
      tick()
      if (!isOpen) isCurrent = false
      if (isOpen && isShown) catchUp()
      else asked?.end(false)
    },
    { immediate: true },
  )
  onUnmounted(() => {
    asked?.end(false)
    socket.groupRead(group_id)
  })

  const loadOlder = useAction(async () => {
    need(isCurrent, '正在连接，请稍后再试')
    await busy('加载中...', async () => {
      const callOff = delay(patience, () => asked?.end(false))
      const known = chat.value.history.length
      let hasCome = true
      // A page whose messages are all known already would look as if nothing had happened.
      while (hasCome && chat.value.older && chat.value.history.length === known)
        hasCome = await nextPage()
      callOff()
    })
  })

  return {
    chat,
    now,
    loadOlder,
    isMine,

    /** Shows the message at once and sends it, or as soon as there is a connection again. */
    send(content: Content) {
      const id = uuid()
      const date = serverTime()
      const copy = {
        id,
        uuid: id,
        uid,
        group_id,
        date,
        avatar: avatar_url,
        isLoad: true,
        ...content,
      }
      // It doesn't overtake one that needs a look at the history first, but follows it.
      const isNext = unsent().every(isUntried)
      outbox.put(copy)
      update(talk.withOwn(chat.value, copy))
      if (isNext && socket.socketOpen) post(copy)
      else if (isNext) untried.set(id, copy)
      delay(patience, tick)
      socket.init()
    },
  }
}
