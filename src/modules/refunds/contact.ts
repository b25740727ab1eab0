import type { Settings } from '@/store/types'
import { servicePhones, type ServiceContact } from '../customer-service'
import type { Order } from '../orders'

declare module '@/store/types' {
  interface Settings {
    /** Who refunds takeaway orders: "backend" is customer service, "rider" the runner. */
    order_refund_type?: string
    order_refund_dialog_content?: string
    order_refund_dialog_content_rider?: string
    run_refund_dialog_content?: string
    /** "backend": refunds of errands go through customer service, for the `actor`s listed. */
    run_refund_type?: string
    run_refund_backend_actor?: string[] | string | null
  }
}

/** Whether the customer must call somebody for a refund, and can't ask for it in the app. */
export const isRefundedByCall = ({ order_type, status }: Order, { order_refund_type }: Settings) =>
  order_refund_type === 'backend' ||
  (order_refund_type === 'rider' && order_type === 1 && status >= 25)

export const isErrandRefundedByCall = (settings: Settings) =>
  settings.run_refund_type === 'backend' &&
  Boolean(settings.run_refund_backend_actor?.includes('buyer'))

export interface RefundHost {
  /** A takeaway order or an errand. */
  type: 'order' | 'run'
  riderMobile: string
  riderName: string
}

/** Why the refund can't be asked for in the app, and the numbers to call. */
export function refundContact(
  host: RefundHost,
  settings: Settings,
  service?: ServiceContact | null,
) {
  const known = (lines: { label: string; phone?: string }[]) => lines.filter(({ phone }) => phone)
  if (host.type === 'order' && settings.order_refund_type === 'rider') {
    return {
      message:
        settings.order_refund_dialog_content_rider || '平台开启了骑手退款确认，无法直接申请退款',
      lines: known([{ label: `接单骑手（${host.riderName}）：`, phone: host.riderMobile }]),
    }
  }
  return {
    message:
      settings[`${host.type}_refund_dialog_content`] || '平台开启了退款申请确认，无法直接申请退款',
    lines: known(
      servicePhones(service ?? {}).map((phone, index) => ({
        label: `客服电话${index + 1}：`,
        phone,
      })),
    ),
  }
}
