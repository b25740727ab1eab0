/*
 * Answers the app's requests for the balance, the monthly ledger and cash-outs. Each handler takes
 * the user from signedIn and keeps to that user's rows; amounts stay in cents until they are
 * written into the reply. Both lists go through ledger, which pages them.
 */
import { sum, yuan } from '../orders/basket'
import { page, Reply, type Call, type Endpoints } from '../protocol/call'
import { written, writtenDay } from '../protocol/operator'
import { signedIn } from '../users/records'
import { balanceOf, cashOut, cashOuts, changes, isOf } from './records'
import { RETURN } from './seed'

/**
 * In seconds, as operator.now() counts.
 */
const DAY = 86_400

/** The page size stands beside the rows, as do further fields. */
function ledger(rows: unknown[], call: Call, beside = {}) {
  // `per` is renamed to per_page, and `beside` comes last, so its fields would replace those of
  // the same name.
  const { per, ...reply } = page(rows, call).body
  return new Reply({ ...reply, per_page: per, ...beside })
}

export default {
  '/campusInfo/userBalance': call => {
    const { uid } = signedIn(call)
    // Cash-outs still being checked have left the balance already but don't count as paid out.
    const paid = cashOuts(call.operator).filter(row => row.uid === uid && row.status === 1)
    return {
      amount: yuan(balanceOf(call.operator, uid)),
      out_amounts: yuan(sum(paid.map(({ amount }) => amount))),
    }
  },

  '/campusInfo/campusChanges': call => {
    const { operator, fields } = call
    const own = changes(operator).filter(isOf(signedIn(call).uid))
    // Compared with the start of a written time, so the month needs both digits: "2030-04" finds
    // April, "2030-4" finds nothing.
    const month = `${fields.year}-${fields.month}`
    /** Money that comes back was not spent, so it lowers what went out. */
    const sums = (isIn: (time: string) => boolean) => {
      const part = own.filter(({ time }) => isIn(written(time)))
      // In the seed's busy month 40.00 and 30.00 go out and 30.00 is returned, so `outs` is -40.00
      // and `ins` holds the errands alone.
      const isIncome = (row: (typeof own)[number]) => row.amount > 0 && row.describe !== RETURN
      const total = (rows: typeof own) => yuan(sum(rows.map(({ amount }) => amount)))
      return [total(part.filter(isIncome)), total(part.filter(row => !isIncome(row)))]
    }
    // Earnings of all time, whatever month is asked for.
    const [total_ins] = sums(() => true)
    const [ins, outs] = sums(time => time.startsWith(month))
    const [ins_today, outs_today] = sums(time => time.startsWith(writtenDay(operator.now())))
    const [ins_yesterday, outs_yesterday] = sums(time =>
      time.startsWith(writtenDay(operator.now() - DAY)),
    )
    const days = { ins_today, outs_today, ins_yesterday, outs_yesterday }
    const rows = own
      .map(({ id, describe, amount, time }) => ({
        id,
        describe,
        amount: yuan(amount),
        created_at: written(time),
      }))
      .filter(({ created_at }) => created_at.startsWith(month))
    // The summary is worked out from all of the user's rows, so it is the same on every page.
    return ledger(rows, call, { summary: { total_ins, ins, outs, ...days } })
  },

  /** One call files a cash-out and lists them. */
  '/campusInfo/campusApply': call => {
    const { operator, fields } = call
    const { uid } = signedIn(call)
    // Without `_` set to "all", a request files a cash-out, even if it names a page.
    if (fields._ !== 'all') return cashOut(operator, uid, fields)
    const rows = cashOuts(operator)
      .filter(isOf(uid))
      .map(({ time, amount, status, message, realname }) => ({
        created_at: written(time),
        amount: yuan(amount),
        status,
        message,
        realname,
      }))
    return ledger(rows, call)
  },
} satisfies Endpoints
