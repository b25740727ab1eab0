import { describe, expect, it } from 'vitest'
import type { Settings } from '@/store/types'
import { readOrder, type OrderReply, type RefundListParams } from '../orders'
import {
  bandTone,
  isRefundedByCall,
  orderRefundTerms,
  recordBlock,
  refundContact,
  refundedPockets,
  type RefundRecord,
} from '.'

const shop = (status: number, refund_status = 0, id = 1) => ({
  status: String(status),
  refund_status: String(refund_status),
  shop_info: { id, name: `店${id}` },
})
const order = (type: number, status: number, shops = [shop(0)], more = {}) =>
  readOrder({ order_type: String(type), status: String(status), shops, ...more } as OrderReply)

describe('the request for a takeaway order', () => {
  it.each<[type: number, status: number, part: number, cancels: boolean, choice: string]>([
    [1, 5, 0, true, 'shown'],
    [1, 10, 0, true, 'hidden'],
    [1, 10, 10, false, 'hidden'],
    [1, 15, 0, true, 'needed'],
    [1, 20, 0, false, 'needed'],
    [2, 25, 0, true, 'hidden'],
    [2, 25, 10, false, 'needed'],
    [3, 25, 0, false, 'hidden'],
    [5, 10, 0, true, 'hidden'],
  ])('type %i, status %i, part %i: cancels %s, shop %s', (type, status, part, cancels, choice) => {
    expect(orderRefundTerms(order(type, status, [shop(part)]))).toMatchObject({
      cancels,
      shops: { isShown: choice !== 'hidden', isNeeded: choice === 'needed' },
    })
  })

  it('offers the shops that can still refund, and marks one that was asked', () => {
    const parts = [shop(20, 10, 1), shop(10, 11, 2), shop(10, 20, 3), shop(10, 12, 4)]
    const { shops } = orderRefundTerms(order(1, 25, [...parts, shop(20, 12, 5), shop(40, 0, 6)]))
    expect(shops?.list).toEqual([
      { id: 1, label: '店1 (退款申请中)', isAsked: true },
      { id: 4, label: '店4' },
    ])
  })

  it.each([
    ['2', '0.10', '0.20', '（已退款0.3元）'],
    [2, 0, 0, undefined],
    [1, 3.5, 1.2, undefined],
  ])('notes an earlier refund (%s, %s + %s)', (show_refund_details, fees, goods, note) => {
    const order_refund_money = { total_refund_additional: fees, total_refund_price: goods }
    const refunded = order(1, 25, undefined, { show_refund_details, order_refund_money })
    expect(orderRefundTerms(refunded).amounts[0].note).toBe(note)
  })
})

describe('a refund record', () => {
  const paid = { payMoney: '20.00', orderStatus: 30 } as RefundListParams
  const block = (record: RefundRecord, more = {}) => recordBlock(record, 2, { ...paid, ...more })
  const why = '退款原因 退款说明'

  it.each<[RefundRecord, title: string, labels: string]>([
    [{ plan: 0, status: 0, rider_amount: 2 }, '(整单退)', `${why} 申请时间`],
    [{ plan: '0', status: '1', rider_amount: '0.00' }, '(整单退)', `${why} 申请时间 同意时间`],
    [{ plan: 0, status: '2' }, '(整单退)', `拒绝理由 ${why} 申请时间 拒绝时间`],
    [{ plan: 1, status: 1, rider_amount: 2 }, '3(商家主动退款)', `${why} 退款时间 配送费 商品金额`],
  ])('%j has its rows', (record, title, labels) => {
    const shown = block(record)
    expect(shown.title).toBe('退款信息' + title)
    expect(shown.rows.map(({ label }) => label).join(' ')).toBe(`退款状态 ${labels} 退款金额`)
  })

  it('words an unknown reason, and notes earlier refunds unless the order is refunded', () => {
    const values = (more: object) => block({ reason: 77 }, more).rows.map(({ value }) => value)
    expect(values({})).toContain('进行中')
    expect(values({ refundDetailsPrice: 3.5 })).toContain('¥20.00（已退3.5元）')
    expect(values({ refundDetailsPrice: 3.5, orderStatus: 102 })).toContain('¥20.00')
  })

  it('colours the band only when it is the only one', () => {
    const lists = [[], ['1'], [2], [2, 2]].map(list => list.map(status => ({ status })))
    expect(lists.map(bandTone)).toEqual(['orange', 'green', 'red', 'orange'])
  })
})

it('leaves out pockets in which nothing was refunded', () => {
  const full = { name: '3号', goods: [{ title: '豆浆' }] }
  expect(refundedPockets([{ name: '1号', goods: [] }, { name: '2号' }, full], true)).toEqual([full])
  expect(refundedPockets([], false)).toEqual([])
})

describe('refunds by a call', () => {
  it.each([
    ['backend', 3, 10, true],
    ['rider', 1, 25, true],
    ['rider', 1, 20, false],
    ['rider', 2, 25, false],
    ['buyer', 1, 25, false],
  ])('%s, type %i, status %i: %s', (order_refund_type, type, status, isByCall) => {
    expect(isRefundedByCall(order(type, status), { order_refund_type })).toBe(isByCall)
  })

  const byRider = { order_refund_type: 'rider', order_refund_dialog_content: '找客服' }
  const service = ['客服电话2：222']
  it.each<['order' | 'run', Settings, mobile: string, message: string, lines: string[]]>([
    ['order', byRider, '139', '平台开启了骑手退款确认', ['接单骑手（小满）：139']],
    ['order', { ...byRider, order_refund_dialog_content_rider: '找骑手' }, '', '找骑手', []],
    ['order', { ...byRider, order_refund_type: 'backend' }, '139', '找客服', service],
    ['run', byRider, '', '平台开启了退款申请确认', service],
    ['run', { run_refund_dialog_content: '跑腿找客服' }, '', '跑腿找客服', service],
  ])('%s with %j', (type, settings, riderMobile, message, lines) => {
    const host = { type, riderMobile, riderName: '小满' }
    const contact = refundContact(host, settings, { contact_phone: '', contact_phone2: '222' })
    expect(contact.message).toContain(message)
    expect(contact.lines.map(({ label, phone }) => label + phone)).toEqual(lines)
  })
})
