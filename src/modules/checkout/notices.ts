import type { ModalOptions } from '@/platform/dialog/dialog'

/** Where a button of the checkout's messages leads. */
export type NextStep = 'add' | 'selectTime' | 'selectAddress' | 'initData'

export interface Notice {
  title?: string
  buttons: { text: string; color?: string; type?: NextStep }[]
}

const blue = '#586c94'
const plain: Notice = { buttons: [{ text: '确定', color: blue }] }
const outdated: Notice = { buttons: [{ text: '确定', color: blue, type: 'initData' }] }

export const stale: Notice = { buttons: [{ text: '刷新', color: blue, type: 'initData' }] }

/** By the code with which the server refuses an order. */
const notices: Record<number, Notice | undefined> = {
  [-199]: {
    buttons: [
      { text: '去凑单', color: blue, type: 'add' },
      { text: '确定', color: '#333333' },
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

const plainText = (html: string) =>
  new DOMParser().parseFromString(html, 'text/html').body.textContent

export const asModal = ({ title = '提示', buttons }: Notice, message: string): ModalOptions => ({
  title,
  content: plainText(message),
  ...(buttons.length === 1
    ? { showCancel: false, confirmText: buttons[0].text, confirmColor: buttons[0].color }
    : { buttons }),
})
