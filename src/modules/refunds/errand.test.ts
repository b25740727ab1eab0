/*
 * Checks the terms for giving up an errand and the block that records its refund. Orders go
 * through readRunOrder first, so the terms get what that reader produces and not a raw reply. The
 * amounts are compared as one joined string, which fixes their order as well as their values.
 */
import { describe, expect, it } from 'vitest'
import { readRunOrder } from '../errand-orders'
import { errandRefundBlock, errandRefundTerms } from '.'

/**
 * The timeout is set for these cases, so whether a rule appears depends on the duty alone.
 */
const settings = { rn_duty_timeout_mine: 5 }
const terms = (status: number, actual: string, cancel_duty?: string) =>
  errandRefundTerms(
    readRunOrder({ id: 7, long_id: 7, kind: 'buy', status, actual, cancel_duty }),
    settings,
  )

describe('the refund of an errand', () => {
  // An empty or missing duty counts as zero and brings no rule. In state 10 the duty is deducted
  // without a line of its own.
  it.each([
    [20, '10.00', '3.50', '实际付款：10 补偿：3.50 退款金额:6.5', true],
    [25, '10.00', '0.50', '实际付款：10 退款金额:9.5', true],
    [25, '8.20', '12.00', '实际付款：8.2 补偿：8.20 退款金额:0', true],
    [20, '10.00', '', '实际付款：10 退款金额:10', false],
    [20, '10.10', undefined, '实际付款：10.1 退款金额:10.1', false],
    [10, '10.00', '3.50', '实际付款：10 退款金额:6.5', true],
  ])('state %i, %s paid and %s owed: %s', (status, paid, owed, amounts, hasRule) => {
    const { amounts: rows, rule } = terms(status, paid, owed)
    expect(rows.map(({ label, amount }) => label + amount).join(' ')).toBe(amounts)
    expect(Boolean(rule)).toBe(hasRule)
  })

  it.each([
    [10, true, undefined, '取消订单', '请输入取消的「原因」'],
    [20, false, '整单退', '提交申请', '请输入退款的「原因」'],
    [25, false, undefined, '提交申请', '请输入退款的「原因」'],
  ])('state %i: cancels %s, plan %s, "%s"', (status, cancels, plan, button, prompt) => {
    expect(terms(status, '1')).toMatchObject({ cancels, plan, button, explanation: { prompt } })
  })

  it('speaks of a driver where one was ordered', () => {
    const ride = readRunOrder({
      id: 7,
      long_id: 7,
      kind: 'call_car',
      status: 20,
      actual: '10.00',
      cancel_duty: '3.50',
    })
    // The rule and the question are worded separately, so each must name the driver.
    const { rule, question } = errandRefundTerms(ride, settings)
    expect(rule).toContain('从司机接订单起')
    expect(question[0]).toContain('需要司机同意')
  })

  it.each([
    [{ plan: 0, status: '0' }, '整单退款', '退款中', undefined],
    [{ plan: '1', status: 1 }, '部分退款', '退款成功', '同意时间'],
    [{ plan: 5, status: 2 }, undefined, '退款被拒绝', '拒绝时间 拒绝原因'],
  ])('%j is recorded as %s, %s', (refund, plan, state, end) => {
    const { tag, rows } = errandRefundBlock(refund)
    expect([tag?.text, rows[1].value]).toEqual([plan, state])
    // The first six rows are there in each state: number, state, two amounts, reason and filing
    // time. A pending request has nothing after them, and the empty string becomes undefined to
    // match the table.
    expect(
      rows
        .slice(6)
        .map(({ label }) => label)
        .join(' ') || undefined,
    ).toBe(end)
  })
})
