import { computed, shallowRef, watch } from 'vue'
import { screens, top } from '../stack/stack'

interface ModalButton {
  text: string
  color?: string
}

export interface ModalOptions {
  title?: string
  content?: string
  /** False leaves only the confirm button. */
  showCancel?: boolean
  confirmText?: string
  confirmColor?: string
  cancelText?: string
  cancelColor?: string
  /**
   * A column of buttons that replaces confirm and cancel. The result's `index` tells which was
   * tapped.
   */
  buttons?: ModalButton[]
  /** Adds a text field. If `required` is set, an empty text is refused with `required` as the toast. */
  input?: { placeholder?: string; maxLength?: number; value?: string; required?: string }
}

export interface ModalResult {
  confirm: boolean
  cancel: boolean
  /** The text typed into `input`. */
  value: string
  /** Which of `buttons` was tapped, or -1. */
  index: number
}

export interface Modal extends ModalOptions {
  close: (result: Partial<ModalResult>) => void
}

export type ToastIcon = 'none' | 'success' | 'error' | 'loading'

export interface Notice {
  text: string
  icon: ToastIcon
  mask: boolean
  atFoot?: boolean
  /** Ends what a loading indicator waits for. Whoever has waited for some time is offered it. */
  stop?: () => void
}

/** The queue of dialogs; only the first is shown. */
export const modals = shallowRef<Modal[]>([])
export const sheet = shallowRef<{ items: string[]; close: (index: number) => void }>()
export const notice = shallowRef<Notice>()

export const dialogOpen = computed(() => modals.value.length > 0)

export function showModal(options: ModalOptions): Promise<ModalResult> {
  return new Promise(resolve => {
    const modal: Modal = {
      ...options,
      close(result) {
        modals.value = modals.value.filter(other => other !== modal)
        resolve({ confirm: false, cancel: false, value: '', index: -1, ...result })
      },
    }
    modals.value = [...modals.value, modal]
  })
}

/** Resolves with the index of the tapped entry, or -1 if the sheet was dismissed. */
export function showActionSheet(items: string[]): Promise<number> {
  sheet.value?.close(-1)
  return new Promise(resolve => {
    sheet.value = {
      items,
      close(index) {
        sheet.value = undefined
        resolve(index)
      },
    }
  })
}

let ended: (() => void) | undefined
let timer = 0

function show(next: Notice | undefined) {
  clearTimeout(timer)
  notice.value = next
  ended?.()
  ended = undefined
}

export interface ToastOptions {
  icon?: ToastIcon
  duration?: number
  mask?: boolean
  /** Tells of what stands at the foot of the screen, such as the cart, not of what was tapped. */
  atFoot?: boolean
}

/** Replaces the current toast or loading indicator. Resolves when the toast is gone. */
export function showToast(
  text: string,
  { icon = 'none', duration = 2000, mask = false, atFoot }: ToastOptions = {},
) {
  show({ text, icon, mask, atFoot })
  timer = window.setTimeout(show, duration)
  return new Promise<void>(resolve => (ended = resolve))
}

/** Stays until `hideLoading` or the next toast. With a mask nothing below can be tapped. */
export function showLoading(text = '', mask = false, stop?: () => void) {
  show({ text, icon: 'loading', mask, stop })
}

export function hideLoading() {
  if (notice.value?.icon === 'loading') show(undefined)
}

export function hideToast() {
  if (notice.value?.icon !== 'loading') show(undefined)
}

/**
 * Shows a loading indicator until `work` succeeds or fails, or the customer leaves the screen. Unless
 * `mask` is false, it blocks the screen.
 */
export async function busy<T>(
  text: string,
  work: () => Promise<T>,
  mask = true,
  stop?: () => void,
) {
  showLoading(text, mask, stop)
  const own = notice.value
  const end = () => notice.value === own && hideLoading()
  const screen = top.value
  /** Without a mask, the customer may also have opened another screen over this one. */
  const isLeft = () => (mask ? screen && !screens.value.includes(screen) : top.value !== screen)
  const stopWatching = watch(isLeft, end)
  try {
    return await work()
  } finally {
    stopWatching()
    end()
  }
}
