import { computed, onUnmounted, watch, type Ref } from 'vue'
import { pause } from '@/common/action'
import { useShown } from '@/common/screen'
import { cover } from '@/platform/device/cover'
import { showModal } from '@/platform/dialog/dialog'
import type { Context } from './context'
import { bothEnds, endItems } from './ends'
import { endAt } from './standing'
import { newChoices } from './state'

/**
 * What the customer hasn't given can change by itself. Then it is priced anew, and they hear of a new place, and of
 * what no longer holds.
 */
export function useFollowing(
  { errand, change, set }: Context,
  hasBegun: Ref<boolean>,
  keep: () => void,
) {
  const isOnTop = useShown()
  /** The map hides the form, too, and a dialog would take the cursor from its search. */
  const shown = computed(() => isOnTop.value && !cover.value)
  const standings = () => (errand.typeInfo ? bothEnds.map(end => endAt(errand, end)) : [])
  /** As they were when the customer last saw the form. Behind another one, nothing is priced. */
  const ends = computed<ReturnType<typeof standings>>(before =>
    shown.value || !before ? standings() : before,
  )

  watch(
    () => ends.value.map(({ position }) => position).join(),
    () => change(),
  )

  const here = computed(() => ends.value.find(({ source }) => source === 'here'))
  watch(here, async (now, before) => {
    if (!now?.position || !before?.position || now.position === before.position) return
    // A door that was typed under the same name may lead nowhere by now.
    const hasDoor = before.content || now.content
    if (now.addressTitle === before.addressTitle && !hasDoor) return
    // The map has closed, but the place that was chosen there is only now on its way to the errand.
    await pause(0)
    if (here.value?.position !== now.position) return
    const end = bothEnds[ends.value.indexOf(here.value)]
    const field = endItems(errand.typeInfo!).find(({ form_name }) => form_name === end)
    const content = `您的位置有变化，${field?.label_name}现在是「${now.addressTitle}」`
    const hint = hasDoor ? '，请核对详细地址' : ''
    showModal({ title: '提示', content: content + hint, showCancel: false })
  })

  const gone = () => shown.value && hasBegun.value && errand.chosen.gone
  watch(gone, names => {
    if (!names) return
    set(({ chosen }) => delete chosen.gone)
    const content = `您选择的${names.join('、')}已失效，请重新选择`
    showModal({ title: '提示', content, showCancel: false })
  })

  /** What the form shows by itself, once the book is there. */
  const usual = () => {
    if (!shown.value) return undefined
    const { source, id, preinstallAddressId } =
      ends.value.find(({ source }) => source === 'usual') ?? {}
    const isKnown = errand.typeInfo && errand.known.book
    return source ? (id ?? preinstallAddressId) : isKnown && 0
  }
  watch(usual, id => id !== undefined && set(({ chosen }) => (chosen.usual = id)))
  // Whoever has only looked begins anew.
  onUnmounted(() =>
    set(({ chosen }) => {
      const { usual: _usual, shownTime: _time, again: _again, ...others } = chosen
      if (JSON.stringify(others) === JSON.stringify(newChoices())) {
        delete chosen.usual
        delete chosen.shownTime
      }
      keep()
    }),
  )
}
