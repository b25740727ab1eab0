import { useLatest } from '@/common/loading'
import { whenQuiet } from '@/common/rate'
import { useSeen } from '@/common/screen'

/** For what depends on where a map is: runs after a second at rest, and not behind other screens. */
export function useAtRest(run: (isNewest: () => boolean) => unknown) {
  const seen = useSeen()
  const begin = useLatest()
  return whenQuiet(1000, async () => {
    const isNewest = begin()
    await seen()
    if (isNewest()) run(isNewest)
  })
}
