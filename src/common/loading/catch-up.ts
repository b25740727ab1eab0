import { onUnmounted } from 'vue'
import { StepEnded } from '@/api/service'
import { busy } from '@/platform/dialog/dialog'
import { concerns, settled, type Change, type RecordKey } from '../changes'
import { useRepeat, useShown } from '../screen'
import { unlessEnded } from './reply'

/** What screens show, each with a way to read it again. */
const views = new Set<{ isOld: (record: RecordKey) => boolean; read: () => Promise<unknown> }>()

const FIRST_PAUSE = 2000

/**
 * What a screen has to read again stays `unread` until `ask` has taken it out of there. Returns what begins
 * with that. After a failure it goes on while the customer sees the screen, soon after the line is back and
 * otherwise after ever longer pauses, as the server may refuse it for good.
 */
export function useCatchUp(unread: Set<Change>, ask: () => Promise<unknown>) {
  const shown = useShown()
  const read = (reading = ask()) => reading.catch(unlessEnded)
  let pause = FIRST_PAUSE
  const repeat = useRepeat(
    () => pause,
    async () => {
      pause *= 2
      if (unread.size) await read()
      return unread.size > 0
    },
  )
  function goOn() {
    if (!unread.size) return
    pause = FIRST_PAUSE
    repeat.restart()
  }

  const view = {
    isOld: (record: RecordKey) =>
      shown.value && [...unread].some(change => !change.isRefused && concerns(change, record)),
    read: () => read(),
  }
  views.add(view)
  addEventListener('online', goOn)
  onUnmounted(() => {
    views.delete(view)
    removeEventListener('online', goOn)
  })

  return async (reading?: Promise<unknown>) => {
    await read(reading)
    goOn()
  }
}

/** Resolves once the customer sees a record as it is after all changes. If it can't be read, the action ends. */
export async function upToDate(record: RecordKey) {
  await settled(record.kind, record.id)
  const old = [...views].filter(({ isOld }) => isOld(record))
  if (!old.length) return
  await busy('加载中...', () => Promise.all(old.map(({ read }) => read())), false)
  if (old.some(({ isOld }) => isOld(record))) throw new StepEnded()
}
