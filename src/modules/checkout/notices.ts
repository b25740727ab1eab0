import type { ApiReply } from '@/api/service'
import { decodeEntities } from '@/common/mixin'
import type { ModalOptions, ModalResult } from '@/platform/dialog/dialog'

/** Where a button of the checkout's messages leads. */
type NextStep = 'add' | 'selectTime' | 'selectAddress' | 'viewOrder' | 'initData'

export interface Notice {
  title?: string
  buttons: { text: string; color?: string; type?: NextStep }[]
}

const blue = '#586c94'
const plain: Notice = { buttons: [{ text: '确定', color: blue }] }
const outdated: Notice = { buttons: [{ text: '确定', color: blue, type: 'initData' }] }

export const gifts: Notice = { ...plain, title: '赠送规则' }
export const stale: Notice = { buttons: [{ text: '刷新', color: blue, type: 'initData' }] }

/** The customer's own order stands in the way of this one. */
export const unpaid: Notice = {
  buttons: [
    { text: '知道了', color: '#333333' },
    { text: '查看订单', color: blue, type: 'viewOrder' },
  ],
}

/** The dialog for each status with which the server refuses an order. */
const notices: Record<number, Notice | undefined> = {
  [-199]: {
    buttons: [
      { text: '确定', color: '#333333' },
      { text: '去凑单', color: blue, type: 'add' },
    ],
  },
  [-201]: {
    title: '请选择预约送达时间',
    buttons: [{ text: '选择时间', color: blue, type: 'selectTime' }],
  },
  [-202]: {
    buttons: [
      { text: '修改送达地址', color: blue, type: 'selectAddress' },
      { text: '修改送达时间', color: blue, type: 'selectTime' },
    ],
  },
  [-203]: outdated,
  [-204]: outdated,
}

export const GOODS_GONE = -200

export const noticeOf = (status: number) => notices[status] ?? plain

/** The server's message, or a fallback if it sent none. */
export const messageOf = ({ msg }: Pick<ApiReply, 'msg'>) => msg || '订单计算失败，请稍后重试'

/**
 * The phone's back button counts as "cancel", so a button with an action must not be the cancel
 * button.
 */
export function asModal({ title = '提示', buttons }: Notice, message: string): ModalOptions {
  const [first, last = first] = buttons
  const told = { title, content: decodeEntities(message) }
  if (last !== first && first.type) return { ...told, buttons }
  return {
    ...told,
    showCancel: last !== first,
    cancelText: first.text,
    cancelColor: first.color,
    confirmText: last.text,
    confirmColor: last.color,
  }
}

export const stepChosen = ({ buttons }: Notice, { confirm, index }: ModalResult) =>
  confirm ? buttons.at(index)?.type : undefined
