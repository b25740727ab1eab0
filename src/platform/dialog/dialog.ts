import { computed, shallowRef } from 'vue'

export interface ModalButton {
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
  /** Buttons one below the other in place of the two; the answer is the position of the one tapped. */
  buttons?: ModalButton[]
  /** Asks for a text. With `required`, the toast for an empty one, there has to be some. */
  input?: { placeholder?: string; maxLength?: number; value?: string; required?: string }
}

export interface ModalResult {
  confirm: boolean
  cancel: boolean
  /** The text typed, where one was asked for. */
  value: string
  /** The position of the button tapped, where there were several. */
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
}

/** The first one is shown, the others wait for it to close. */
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

/** The position of the entry tapped, -1 when the sheet was closed. */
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
}

/** Takes the place of the toast or the loading indicator that is there. Settles when it is gone. */
export function showToast(
  text: string,
  { icon = 'none', duration = 2000, mask = false }: ToastOptions = {},
) {
  show({ text, icon, mask })
  timer = window.setTimeout(show, duration)
  return new Promise<void>(resolve => (ended = resolve))
}

/** Stays until `hideLoading` or the next toast. With a mask nothing below can be tapped. */
export function showLoading(text = '', mask = false) {
  show({ text, icon: 'loading', mask })
}

export function hideLoading() {
  if (notice.value?.icon === 'loading') show(undefined)
}

export function hideToast() {
  if (notice.value?.icon !== 'loading') show(undefined)
}

/** Covers the screen while the work is done, however it ends. */
export async function busy<T>(text: string, work: () => Promise<T>) {
  showLoading(text, true)
  const own = notice.value
  try {
    return await work()
  } finally {
    if (notice.value === own) hideLoading()
  }
}
