import { computed, onUnmounted, readonly, ref, watch } from 'vue'
import { StepEnded, type ApiReply } from '@/api/service'
import { agreed } from '@/common/action'
import { goto, goto1, removeData, saveData } from '@/common/fun'
import { mixinDate } from '@/common/mixin'
import type { Url } from '@/common/route'
import { useDelay, useScreen } from '@/common/screen'
import { showModal } from '@/platform/dialog/dialog'
import { holdBack, screens, top } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import {
  noteUnanswered,
  orderScreens,
  tellOfPlacedOrder,
  unansweredAt,
  type OrderKind,
} from './notes'

interface Creation<T> {
  create: () => Promise<ApiReply<T>>
  idOf: (data: T | null | undefined) => Code | undefined
  /** Runs as soon as the order exists, even if its screen has closed meanwhile. */
  clearUp: () => void
}

/**
 * Creates one order and sees to it that the customer learns what became of it. The server can't
 * recognise a repeated request, so after a lost reply only the customer can decide to order again.
 */
export function usePlacing(kind: OrderKind, seller: Code = '') {
  const key = `${kind}:${seller}`
  const { list, detail } = orderScreens[kind]
  const screen = useScreen()
  const delay = useDelay()
  const orderId = ref<Code>('')
  const isSending = ref(false)
  const due = ref<Url>()
  let isLeaving = false
  let wasLed = false

  /** Asks before an order is sent. After an unanswered one, it asks about that instead. */
  async function confirm(question: string) {
    const sentAt = unansweredAt(key)
    if (!sentAt) return agreed(question)
    const { index } = await showModal({
      title: '上一笔订单可能已提交',
      content: `${mixinDate(sentAt, true, true, false)} 提交的订单没有收到回复，可能已经下单成功。再次提交可能重复下单。`,
      buttons: [
        { text: '查看订单列表' },
        { text: '仍要下单', color: 'var(--text-1)' },
        { text: '取消', color: 'var(--text-3)' },
      ],
    })
    if (index === 0) goto(list)
    if (index !== 1) throw new StepEnded('refused')
  }

  /** Resolves with the server's reply if that says whether the order was created. */
  async function place<T>({ create, idOf, clearUp }: Creation<T>) {
    const earlier = unansweredAt(key)
    noteUnanswered(key, Date.now() / 1000)
    // Going back would hide the outcome from the customer.
    const release = holdBack(() => true)
    isSending.value = true
    const reply = await create().catch(() => undefined)
    isSending.value = false
    release()
    const id = reply?.status === 1 && idOf(reply.data)
    const isRefused = typeof reply?.status === 'number' && reply.status !== 1
    if (!reply || !(id || isRefused)) return tellOfLostReply()
    // A refusal says nothing about an earlier order, which may even be its cause.
    noteUnanswered(key, id ? undefined : earlier)
    if (!id) return reply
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
    wasLed = true
    removeData('placedOrder')
    goto1(due.value)
  })

  onUnmounted(() => orderId.value && !wasLed && tellOfPlacedOrder())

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
