/*
 * Follows an order and keeps what the map shows of its runner: the two ends, a callout and the
 * route between them. Each change of the order runs `track`, which first shows a direct distance
 * and then, once navigation answers, replaces it with the route's distance and duration. Runs
 * share `tracking` and `heading`, so a late answer has to be checked before it is shown.
 */
import { ref, watch } from 'vue'
import { getNavigation, pointsAlong, routeStyle } from '@/common/amapService'
import { distance, duration, getDistanceGPS, handleOssImage } from '@/common/fun'
import { useLatest } from '@/common/loading'
import type { Line } from '@/platform/map-view/map-line.vue'
import { readPoint } from '@/platform/map-view/point'
import { noRiderPicture, type Tracking } from '../orders'
import { runnerWord } from './kind'
import { endsOf, runnerOf, type RunOrder } from './record'

/** Where the runner is heading: first to the goods, then to whoever gets them. */
export function targetOf(order: RunOrder) {
  const { pickup, receiver } = endsOf(order)
  // Without a pickup position, status 20 also falls through to the receiver.
  return order.status === 20 && pickup.position
    ? { title: '取货所在位置', position: pickup.position, picture: '/fixed/buyer/map/fetch.png' }
    : {
        title: '收货所在位置',
        position: receiver.position ?? '',
        picture: '/fixed/buyer/map/end.png',
      }
}

/** The runner on the map, with the route and the time that they still need. */
export function useErrandTracking(order: () => RunOrder | undefined) {
  const tracking = ref<Tracking>()
  const begin = useLatest()
  let heading = ''

  async function track(order?: RunOrder) {
    const isNewest = begin()
    // Outside 20 and 25 the map is cleared. `begin` has already been called by then, so a route
    // still loading for the previous order can't bring it back.
    if (!order || ![20, 25].includes(order.status)) {
      tracking.value = undefined
      return
    }
    const target = targetOf(order)
    const runner = runnerOf(order)?.position ?? ''
    const [to, from] = [readPoint(target.position), readPoint(runner)]
    const picture = (path: string) => handleOssImage(path)
    const word = runnerWord(order)
    const away = (metres: number) => `${word}\n距${target.title}${distance(metres)}`

    const show = (callout: string, line?: Line) => {
      tracking.value = {
        ends: to ? [{ title: target.title, point: to, picture: picture(target.picture) }] : [],
        rider: from && {
          title: `${word}位置`,
          callout,
          point: from,
          picture: picture(noRiderPicture),
        },
        line,
        seen: [to, from].flatMap(point => point ?? []),
        width: 30,
      }
    }
    // A distance needs both points. With one missing, whichever is known is still shown, and the
    // callout is only the runner's word.
    if (!to || !from) return show(word)
    // The last route stays until the next one is known, unless it leads elsewhere.
    const last = heading === target.position ? tracking.value?.line : undefined
    // Set only after `last` has been read, since that compares the new target with the previous
    // one.
    heading = target.position
    show(away(getDistanceGPS(target.position, runner)), last)
    const route = await getNavigation(target.position, runner)
    const [path] = route?.paths ?? []
    // Without a path, the direct distance and any kept line stay as they are.
    if (!path || !isNewest()) return
    show(`${away(path.distance)},需${duration(path.duration)}`, {
      ...routeStyle,
      points: pointsAlong(route!) ?? [],
    })
  }
  watch(order, track, { immediate: true })

  return tracking
}
