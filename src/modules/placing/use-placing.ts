import { computed, onUnmounted, readonly, ref, watch } from 'vue'
import { StepEnded, type ApiReply } from '@/api/service'
import { agreed } from '@/common/action'
import { changing } from '@/common/changes'
import { goto, goto1, removeData, saveData } from '@/common/fun'
import type { Url } from '@/common/route'
import { useDelay, useScreen } from '@/common/screen'
import { stayDuring, screens, top } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import { orderScreens, tellOfPlacedOrder, type OrderKind } from '../placed-order'
import { agreedToRepeat, sendNoted } from '@/common/action/unanswered'

interface Creation<T> {
  create: () => Promise<ApiReply<T>>
  idOf: (data: T | null | undefined) => Code | undefined
  /** Runs as soon as the order exists, even if its screen has closed meanwhile. */
  clearUp: () => void
}

/** Creates one order and sees to it that the customer learns what became of it. */
export function usePlacing(kind: OrderKind, seller: Code = '') {
  const key = `${kind}:${seller}`
  const { list, detail } = orderScreens[kind]
  const screen = useScreen()
  const delay = useDelay()
  const orderId = ref<Code>('')
  const isSending = ref(false)
  const due = ref<Url>()
  let isLeaving = false

  /** Asks before an order is sent. After an unanswered one, it asks about that instead. */
  async function confirm(question: string) {
    const isRepeat = await agreedToRepeat(key, {
      title: '上一笔订单可能已提交',
      again: '仍要下单',
      look: ['查看订单列表', () => goto(list)],
    })
    if (!isRepeat) await agreed(question)
  }

  /** Resolves with the server's reply if that says whether the order was created. */
  async function place<T>({ create, idOf, clearUp }: Creation<T>) {
    // Preparations such as uploads take time. Leaving meanwhile calls the order off.
    if (!screens.value.includes(screen)) throw new StepEnded('left')
    // Going back would hide the outcome from the customer.
    isSending.value = true
    const sending = stayDuring(() => changing({ kind, id: '' }, sendNoted(key, create, idOf)))
    const reply = await sending.finally(() => (isSending.value = false))
    if (!reply) return tellOfLostReply()
    if (reply.status !== 1) return reply
    const id = idOf(reply.data)!
    orderId.value = id
    saveData('placedOrder', { kind, id })
    clearUp()
    if (screens.value.includes(screen)) return reply
    tellOfPlacedOrder()
    throw new StepEnded('left')
  }

  async function tellOfLostReply(): Promise<never> {
    await agreed('没有收到回复，订单可能已经提交。请先到订单列表查看，以免重复下单。', {
      confirmText: '查看订单列表',
      cancelText: '知道了',
    })
    goto(list)
    throw new StepEnded('unanswered')
  }

  /** Replaces the screen a second later, by default with the order. Only the first call counts. */
  function leadOn(url = detail(orderId.value)) {
    if (isLeaving) return false
    isLeaving = true
    delay(1000, () => (due.value = url))
    return true
  }

  // Redirecting replaces the top screen, so it waits until this one is on top again.
  watch([due, top], () => {
    if (!due.value || top.value !== screen) return
    removeData('placedOrder')
    goto1(due.value)
  })

  // Leading on removes the stored order, so then there is nothing to tell.
  onUnmounted(() => orderId.value && tellOfPlacedOrder())

  return {
    orderId: readonly(orderId),
    /** The screen covers its form while this is true: any failing request can take the mask away. */
    isSent: computed(() => isSending.value || Boolean(orderId.value)),
    confirm,
    place,
    leadOn,
  }
}

export type Placing = ReturnType<typeof usePlacing>
