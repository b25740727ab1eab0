import { onUnmounted, watch } from 'vue'
import { busy, need } from '@/common/action'
import { isNear } from '@/common/fun'
import { onShow, useOnTop } from '@/common/screen'
import { cover } from '@/platform/device/cover'
import { showModal } from '@/platform/dialog/dialog'
import { isLoose, leftBehind, letGo, tieDoor } from './doors'
import { bothEnds, type End } from './ends'
import { confirmAt, endAt, enterAt, isSame, type Site } from './standing'
import { useAtRest } from './use-at-rest'

interface Screen {
  /** Looks for the phone, if it wasn't found just now. */
  look: () => Promise<unknown>
  /** Stores what the customer has given. */
  keep: () => void
  /** Leads to the door of an end, which has to be typed anew. */
  open: (end: End) => void
}

/**
 * Keeps each door at the place that stood there when it was typed. If the phone is then found elsewhere, only the
 * customer knows where the errand goes, so they are asked.
 */
export function useDoors(site: Site, { look, keep, open }: Screen) {
  const isOnTop = useOnTop()

  watch(
    () => bothEnds.filter(end => isLoose(site, end)),
    ends => ends.forEach(end => tieDoor(site, end)),
  )

  async function ask({ end, found }: NonNullable<ReturnType<typeof leftBehind>>): Promise<boolean> {
    const { addressTitle, content } = endAt(site, end)
    const { index } = await showModal({
      title: '提示',
      content: `您现在在「${found.addressTitle}」，地址仍是「${addressTitle}」「${content}」`,
      buttons: [{ text: '改到这里' }, { text: '不用改', color: 'var(--text-1)' }],
    })
    if (index === 0) {
      // The phone may have gone on since, to a place that nobody has agreed to, or back again.
      await busy('加载中...', look)
      if (!isOnTop()) return false
      const now = leftBehind(site)
      const { since } = site.known
      if (now && !isSame({ ...now.found, since }, found)) return ask(now)
      if (now) {
        enterAt(site, end, { ...now.found, since, content: '' })
        // As before, only a door holds it there.
        site.chosen.ends[end]!.place!.source = 'here'
      }
      open(end)
    }
    // A step back is no answer.
    if (index === 1) confirmAt(site, end)
    return index === 1
  }

  let answer: Promise<boolean> | undefined

  /** Asks, if there is something to ask. Returns whether the doors are where the customer wants them. */
  async function settle() {
    const left = leftBehind(site)
    return left ? (answer ??= ask(left).finally(() => (answer = undefined))) : true
  }

  /** Waits for a phone that is still looked for. Nobody agrees to a place that they haven't seen. */
  async function agree(ends: End[]) {
    const found = ends.filter(end => endAt(site, end).source === 'here')
    const seen = found.map(end => endAt(site, end))
    if (found.length) await busy('加载中...', look)
    if (!isOnTop()) return false
    // The door of a place may be none at the next one of the same name.
    const isSeen = seen.every((place, at) => {
      const now = endAt(site, found[at])
      const hasDoor = place.content || now.content
      return hasDoor ? isNear(place.position, now.position) : isSame(place, now)
    })
    need(isSeen, '您的位置有变化，请确认')
    return settle()
  }

  // Nobody is interrupted while they type, or look for a place on the map.
  const settleAtRest = useAtRest(() => cover.value || settle())
  watch(
    () => !cover.value && leftBehind(site) && JSON.stringify(site.chosen.ends),
    ends => ends && settleAtRest(),
    { immediate: true },
  )

  // Not as soon as the field is empty, or correcting a door would move the errand.
  const free = () => letGo(site.chosen) && keep()
  onShow(free)
  onUnmounted(free)

  return { agree }
}
