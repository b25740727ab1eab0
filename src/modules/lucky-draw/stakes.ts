import { turntableQualifies } from '@/api/api-list'
import { asCustomer, busy } from '@/common/action'
import { useRecord } from '@/common/loading'
import { usePoints } from '../points'

/** What the customer can draw with: free draws, and then points, in thousandths. */
export function useStakes() {
  const freeDraws = useRecord(
    asCustomer(() => turntableQualifies()),
    // An old count could cost the customer points.
    { read: data => Number(data?.total ?? 0), keeps: false, of: { kind: 'account' } },
  )
  const points = usePoints()

  return {
    freeDraws,
    points,
    load() {
      freeDraws.load()
      points.load()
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
