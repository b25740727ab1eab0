import { turntableQualifies } from '@/api/api-list'
import { asCustomer, busy } from '@/common/action'
import { useRecord } from '@/common/loading'
import { usePoints } from '../points'

/** What the customer can draw with: free draws, and then points, in thousandths. */
export function useStakes() {
  const freeDraws = useRecord(
    asCustomer(() => turntableQualifies({}, { repeats: true })),
    {
      read: data => Number(data?.total ?? 0),
    },
  )
  const points = usePoints()

  function refresh() {
    freeDraws.load()
    points.load()
  }

  return {
    freeDraws,
    points,
    refresh,
    /** Forgets the free draws as well, so that none is taken for granted before the new count. */
    recount() {
      freeDraws.reset()
      refresh()
    },
    /** Whether the next draw is free. A count that is on its way is waited for. */
    async isFree() {
      const isKnown = !freeDraws.asking && freeDraws.value !== undefined
      return Boolean(isKnown ? freeDraws.value : await busy('加载中...', freeDraws.load))
    },
    /** Takes off what a draw has cost, until the server tells the new figures. */
    spend(price: number) {
      if (freeDraws.value) freeDraws.value--
      else if (points.value) points.value -= price * 1000
    },
  }
}
