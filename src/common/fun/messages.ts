/*
 * Short helpers over the platform's dialogs and clipboard. The modal ones wait for the customer's
 * answer and hand it to an optional callback before their own promise resolves.
 */
import { copyText } from '@/platform/device/clipboard'
import {
  hideLoading,
  showModal,
  showToast,
  type ModalOptions,
  type ModalResult,
  type ToastIcon,
} from '@/platform/dialog/dialog'

export function tips(
  text: string,
  icon: ToastIcon = 'none',
  duration = 2000,
  onComplete?: () => void,
) {
  showToast(text, { icon, duration }).then(onComplete)
}

/** Shows a loading toast that blocks taps. */
export function loading(text: string, duration = 5000) {
  showToast(text, { icon: 'loading', duration, mask: true })
}

export async function alert(text: string, onClose?: (result: ModalResult) => void) {
  hideLoading()
  const result = await showModal({ content: text, showCancel: false })
  onClose?.(result)
}

export async function confirm(
  text: string,
  onResult?: (result: ModalResult) => void,
  options: ModalOptions = {},
) {
  // The defaults stand before `options`, so a caller can replace the title or the buttons, while
  // `content` stands last and is always `text`.
  const result = await showModal({
    title: '友情提醒',
    confirmText: '确定',
    cancelText: '取消',
    cancelColor: '#000000',
    ...options,
    content: text,
  })
  onResult?.(result)
}

export async function copyData(text: string, message = '复制成功') {
  if (await copyText(text)) tips(message)
}
