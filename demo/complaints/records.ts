import { records, type Operator } from '../protocol/operator'

const complaints = records('complaints', () => [
  {
    id: 6101,
    kind: 'ORDER',
    order_id: 870_004,
    /** 1: handled. */
    status: 1,
    type: '餐品问题',
    to_user_type: 'SHOP',
    contents: '炸鸡送到时已经凉了，蘸料也没有给。',
    images: [] as string[],
    phone: '13800002024',
    dispose_contents: '已与门店核实，当天漏放了蘸料。门店已向您致歉，并改用保温袋出餐。',
  },
])

export const complaintOf = (operator: Operator, orderId: number, kind = 'ORDER') =>
  complaints(operator).find(complaint => complaint.order_id === orderId && complaint.kind === kind)
