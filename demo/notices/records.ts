/*
 * Keeps the notices shown to customers, starting with examples for one uid. The notice route
 * returns a customer's array as it stands, so the order here is the order that the app receives.
 */
import { records } from '../protocol/operator'

/**
 * Title and msg may be empty, as in the examples of kind ORDER and RUN.
 */
interface Notice {
  title: string
  kind: string
  /**
   * The empty string is for a notice that belongs to no order.
   */
  order_id: number | ''
  msg: string
}

/** What the operator has told its customers, by uid, the newest first. */
export const notices = records(
  'notices',
  () =>
    new Map<number, Notice[]>([
      [
        20_001,
        [
          {
            title: '投诉处理结果',
            kind: 'order_complaint',
            order_id: 870_004,
            msg: '已与门店核实，当天漏放了蘸料。门店已向您致歉，并改用保温袋出餐。',
          },
          {
            title: '超时赔付',
            kind: 'order_overtime_coupon',
            order_id: 870_001,
            msg: '订单晚到了8分钟，送您一张6元寿司尝鲜券，点击查看。',
          },
          { title: '评价反馈', kind: 'ORDER', order_id: 870_010, msg: '' },
          { title: '跑腿投诉', kind: 'run_complaint', order_id: 890_001, msg: '骑手已补送小票。' },
          { title: '', kind: 'RUN', order_id: 890_001, msg: '' },
        ],
      ],
    ]),
)
