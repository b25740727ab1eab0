import { reactive, watch } from 'vue'
import { socket } from '@/common/chat/socket'
import { whenQuiet } from '@/common/rate'
import { onShow, useEvent, useShown } from '@/common/screen'
import { useStore } from '@/store'
import { readGroups, takeMessage } from './groups'
import type { ChatGroup } from './records'

/** Milliseconds. The pause lets the server note first what the customer has read in a chat. */
const wait = { pause: 500, answer: 10_000 }

/** The customer's chat groups, which are kept up to date while the screen is shown. */
export function useGroups() {
  const shown = useShown()
  const ask = whenQuiet(wait.pause, () => socket.groupListSend())
  const giveUp = whenQuiet(wait.answer, () => {
    if (groups.state === 'loading') groups.state = 'failed'
  })

  const groups = reactive({
    state: 'loading' as 'loading' | 'failed' | 'there',
    rows: [] as ChatGroup[],

    async load() {
      if (groups.state !== 'there') {
        groups.state = 'loading'
        giveUp()
      }
      await socket.init()
      ask()
    },
    reset: () => Object.assign(groups, { state: 'loading', rows: [] }),
  })

  onShow(groups.load)
  // A question that the line took down with it is asked again at once, not at the next reconnect.
  watch(
    () => socket.socketOpen,
    isOpen => shown.value && (isOpen || groups.state === 'loading') && groups.load(),
  )
  // The uid of one customer comes now as a number, now as text.
  watch(() => Number(useStore().userInfo.uid), groups.reset)

  useEvent('group_list', ({ data }) => {
    if (shown.value) Object.assign(groups, { state: 'there', rows: readGroups(data) })
  })
  useEvent('say', ({ data }) => {
    if (shown.value) groups.rows = takeMessage(groups.rows, data)
  })
  return groups
}
