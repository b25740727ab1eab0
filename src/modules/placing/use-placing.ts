import { computed, onUnmounted, readonly, ref, watch } from 'vue'
import { StepEnded, type ApiReply } from '@/api/service'
import { agreed } from '@/common/action'
import { sendOnce } from '@/common/action/send-once'
import { changing } from '@/common/changes'
import { goto, goto1, removeData, saveData } from '@/common/fun'
import type { Url } from '@/common/route'
import { useDelay, useScreen, useVisit } from '@/common/screen'
import { screens, top } from '@/platform/stack/stack'
import type { Code } from '@/store/types'
import { orderScreens, tellOfPlacedOrder, type OrderKind } from '../placed-order'

declare module '@/common/hand-over' {
  interface HandOvers {
    /**
     * The order that was paid just now: its receipt says so, even if the order can't be read. For any other the
     * server has to say it, as anybody can open the address of a receipt.
     */
    paidOrder: Code
  }
}

interface Creation<T, Prepared> {
  /** What is ordered. A customer who changes it after a lost reply has begun another order. */
  contents: () => unknown
  /** The time for which it is ordered, in the words of its form; empty for as soon as possible. */
  time: string
  /** What the last question tells besides, such as that the start is far from the phone. */
  doubts?: string[]
  /** Runs once the customer has agreed. Leaving meanwhile, as during an upload, calls the order off. */
  prepare: () => Promise<Prepared>
  create: (prepared: Prepared) => Promise<ApiReply<T>>
  idOf: (data: T | null | undefined) => Code | undefined
  /** Runs as soon as the order exists, even if its screen has closed meanwhile. */
  clearUp: () => void
}

/** Creates one order and sees to it that the customer learns what became of it. */
export function usePlacing(kind: OrderKind, seller: Code = '') {
  const name = `${kind}:${seller}`
  const { list, detail } = orderScreens[kind]
  const screen = useScreen()
  const visit = useVisit()
  const delay = useDelay()
  const orderId = ref<Code>('')
  const isSending = ref(false)
  const due = ref<Url>()
  let isLeaving = false

  /** Resolves with the server's reply, which says whether the order was created. */
  async function place<T, Prepared>({
    contents,
    time,
    doubts = [],
    prepare,
    create,
    idOf,
    clearUp,
  }: Creation<T, Prepared>) {
    async function follow(sending: Promise<ApiReply<T>>) {
      isSending.value = true
      const reply = await sending.finally(() => (isSending.value = false))
      const id = reply.status === 1 && idOf(reply.data)
      if (id) {
        orderId.value = id
        saveData('placedOrder', { kind, id })
      }
      return reply
    }

    const told = [time && `预约时间：${time}`, ...doubts].filter(Boolean)
    const reply = await sendOnce({
      entered: {
        name,
        get value() {
          return contents()
        },
        forget: clearUp,
      },
      warning: {
        title: '上一笔订单可能已提交',
        again: '仍要下单',
        look: '查看订单列表',
        open: go => go(list),
        doubts: told,
      },
      question: [['确定要提交订单吗？', ...told].join('\n')],
      prepare: () => visit(prepare()),
      send: prepared => follow(changing({ kind, id: '' }, create(prepared))),
      isComplete: idOf,
      text: '订单提交中...',
      lost: tellOfLostReply,
    })
    if (reply.status !== 1 || screens.value.includes(screen)) return reply
    tellOfPlacedOrder()
    throw new StepEnded('left')
  }

  async function tellOfLostReply() {
    await agreed('没有收到回复，订单可能已经提交。请先到订单列表查看，以免重复下单。', {
      confirmText: '查看订单列表',
      cancelText: '知道了',
    })
    goto(list)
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
    /** While this is true, the screen covers its form: any failing request can take away the indicator's mask. */
    isSent: computed(() => isSending.value || Boolean(orderId.value)),
    place,
    leadOn,
  }
}

export type Placing = ReturnType<typeof usePlacing>
