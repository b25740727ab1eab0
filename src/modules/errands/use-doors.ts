import { onUnmounted, watch } from 'vue'
import { onHide, onShow } from '@/common/screen'
import { showModal } from '@/platform/dialog/dialog'
import { bothEnds, type End } from './ends'
import {
  confirmAt,
  endAt,
  enterAt,
  isDoorLoose,
  leftBehind,
  letGo,
  tieDoor,
  type Site,
} from './standing'
import { useAtRest } from './use-at-rest'

interface Screen {
  /** Stores what the customer has given. */
  keep: () => void
  /** Opens an end whose door has to be typed anew. */
  open: (end: End) => void
}

/**
 * Keeps each door at the place that stood there when it was typed. If the phone is then found elsewhere, only the
 * customer knows where the errand goes, so they are asked.
 */
export function useDoors(site: Site, { keep, open }: Screen) {
  watch(
    () => bothEnds.filter(end => isDoorLoose(site, end)),
    ends => ends.forEach(end => tieDoor(site, end)),
  )

  async function ask({ end, found }: NonNullable<ReturnType<typeof leftBehind>>) {
    const { addressTitle, content } = endAt(site, end)
    const { confirm } = await showModal({
      title: '提示',
      content: `您现在在「${found.addressTitle}」，地址仍是「${addressTitle}」「${content}」`,
      confirmText: '改到这里',
      cancelText: '不用改',
    })
    if (confirm) {
      enterAt(site, end, { ...found, since: site.known.since, content: '' })
      open(end)
    } else {
      confirmAt(site, end)
    }
    keep()
    return confirm
  }

  let answer: Promise<boolean> | undefined

  /** Returns whether the customer has taken the errand elsewhere. */
  async function settle() {
    const left = leftBehind(site)
    return left ? (answer ??= ask(left).finally(() => (answer = undefined))) : false
  }

  // Nobody is interrupted while they type.
  const settleAtRest = useAtRest(settle)
  watch(
    () => leftBehind(site) && JSON.stringify(site.chosen.ends),
    ends => ends && settleAtRest(),
    { immediate: true },
  )

  const loosen = () => letGo(site.chosen) && keep()
  onShow(loosen)
  onHide(loosen)
  onUnmounted(loosen)

  return { settle }
}
