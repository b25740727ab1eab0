/*
 * Records complaints about orders and errands and plays the operator who deals with them. A filed
 * complaint is stored at once, becomes visible after a few seconds, and is later answered by a
 * timer, which also puts a notice in front of the customer's others.
 */
import { notices } from '../notices/records'
import { refuse } from '../protocol/call'
import { records, type Operator } from '../protocol/operator'

export interface Complaint {
  id: number
  uid: number
  /** "ORDER" for takeaway, "RUN" for an errand. */
  kind: string
  order_id: number
  /** 1: handled. */
  status: number
  type: string
  /**
   * SHOP or RIDER, the keys by which handle picks its answer.
   */
  to_user_type: string
  contents: string
  images: string[]
  phone: string
  /** What the operator has done about it. */
  dispose_contents: string
  created_at: number
}

/**
 * Created at 0, so the seeded complaints count as on record from the start.
 */
const seed = { uid: 20_001, status: 1, images: [], phone: '13800002024', created_at: 0 }

const complaints = records('complaints', (): Complaint[] => [
  {
    ...seed,
    id: 6101,
    kind: 'ORDER',
    order_id: 870_004,
    type: '餐品问题',
    to_user_type: 'SHOP',
    contents: '炸鸡送到时已经凉了，蘸料也没有给。',
    dispose_contents: '已与门店核实，当天漏放了蘸料。门店已向您致歉，并改用保温袋出餐。',
  },
  {
    ...seed,
    id: 6102,
    kind: 'RUN',
    order_id: 890_001,
    type: '物品损坏或缺少',
    to_user_type: 'RIDER',
    contents: '代买的东西没有给小票。',
    dispose_contents: '骑手已补送小票。',
  },
])

/** What customers complain about, by who is at fault. */
export const complaintTypes = records('complaintTypes', () => ({
  shop: ['餐品问题', '少送或错送', '出餐太慢', '与描述不符', '服务态度差', '其他'],
  rider: ['送达超时', '物品损坏或缺少', '提前点击送达', '额外收费', '服务态度差', '其他'],
}))

/** How long it takes until a complaint is on record, and until it is handled, in seconds. */
const RECORDED = 4
/**
 * Longer than RECORDED, so a complaint can be seen as open before its result arrives.
 */
const HANDLED = 60

/**
 * Needs both id and kind, and ignores the delay, so file notices a duplicate even before
 * complaintOf shows the first complaint.
 */
const filedAbout = (operator: Operator, orderId: number, kind: string) =>
  complaints(operator).find(complaint => complaint.order_id === orderId && complaint.kind === kind)

/** The complaint about an order, once it is on record. */
export function complaintOf(operator: Operator, orderId: number, kind = 'ORDER') {
  const found = filedAbout(operator, orderId, kind)
  // A complaint filed at second 100 is returned from second 104 on.
  return found && operator.now() >= found.created_at + RECORDED ? found : undefined
}

const answers: Record<string, string> = {
  SHOP: '已联系商家核实。商家向您致歉，并会改进出餐和打包。',
  RIDER: '已联系骑手核实。骑手向您致歉，我们会加强培训。',
}

function handle(operator: Operator, complaint: Complaint) {
  const { uid, kind, order_id, to_user_type } = complaint
  complaint.status = 1
  complaint.dispose_contents = answers[to_user_type]
  // Replaces the user's list with a new one, latest notice first; a user without notices starts
  // from an empty list.
  notices(operator).set(uid, [
    {
      title: '投诉处理结果',
      kind: kind === 'RUN' ? 'run_complaint' : 'order_complaint',
      order_id,
      msg: complaint.dispose_contents,
    },
    ...(notices(operator).get(uid) ?? []),
  ])
}

export function file(
  operator: Operator,
  filed: Omit<Complaint, 'id' | 'status' | 'dispose_contents' | 'created_at'>,
) {
  if (filedAbout(operator, filed.order_id, filed.kind)) refuse('该订单已经投诉过了')
  const all = complaints(operator)
  // The same object goes into the records and to the timer, so what handle writes shows up in
  // later lookups. The id follows the row count: after the two seeded rows comes 6103.
  const complaint = {
    ...filed,
    id: 6101 + all.length,
    status: 0,
    dispose_contents: '',
    created_at: operator.now(),
  }
  all.push(complaint)
  operator.after(HANDLED, () => handle(operator, complaint))
}
