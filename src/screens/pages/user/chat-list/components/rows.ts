/*
 * Turns notices and chat groups into rows of one common shape, so a list can show both alike.
 * Texts that are missing get a default, and a row without a known target simply has no `to`.
 */
import { handleOssImage } from '@/common/fun'
import { mixinDate } from '@/common/mixin'
import { route, type Url } from '@/common/route'
import { previewOf, unreadIn, type ChatGroup } from '@/modules/chat'
import type { Code } from '@/store/types'

/** News from the operator, mostly about a complaint. */
export interface Notice {
  title?: string
  kind?: string
  order_id?: Code
  msg?: string
}

export interface Row {
  title: string
  text: string
  /** Missing for a notice, which has a mark of its own. */
  avatar?: string
  time?: string
  unread?: number
  /** Where a tap leads. */
  to?: Url
}

const subjects: Partial<Record<string, string>> = { ORDER: '外卖订单', RUN: '跑腿订单' }

/**
 * Takes the kind first and the id later, so that it fits the table below; without an id there is
 * no page to open.
 */
const complaint = (kind: 'ORDER' | 'RUN') => (id?: Code) =>
  id ? route('/pages/user/complaint/complaint-status', { id, kind }) : undefined

const targets: Partial<Record<string, (id?: Code) => Url | undefined>> = {
  order_complaint: complaint('ORDER'),
  run_complaint: complaint('RUN'),
  order_overtime_coupon: () => route('/pagesCoupon/coupon-list', {}),
}

/**
 * A notice of kind 'RUN' with order 7 and no title is headed '系统消息 - 跑腿订单(id: 7)'.
 */
export function noticeRow({ title, kind = '', order_id, msg }: Notice): Row {
  const order = order_id ? `(id: ${order_id})` : ''
  return {
    title: `${title || '系统消息'} - ${subjects[kind] ?? ''}${order}`,
    text: msg || '您的评价投诉已处理，感谢您的反馈',
    to: targets[kind]?.(order_id),
  }
}

export function groupRow(group: ChatGroup): Row {
  const { id, name, createtime, content, lastLMsg } = group
  // Only errands add their id: meal number 12 with id 5 gives '#12 5'.
  const errand = content?.current_type === 'run' ? ` ${content.id ?? ''}` : ''
  return {
    title: `#${content?.meal_number || name || ''}${errand}`,
    text: previewOf(group),
    avatar: lastLMsg?.avatar || handleOssImage('/fixed/buyer/common/default-avatar.png'),
    time: mixinDate(lastLMsg?.date ?? createtime),
    unread: unreadIn(group),
    to: route('/pagesChat/online-chat/online-chat', { group_id: id }),
  }
}
