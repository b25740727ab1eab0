/*
 * Answers the app's requests about the partner programme: its presentation, the partner's account,
 * report, income, team and withdrawals. Apart from the presentation, each answer starts from the
 * signed-in user's own partner record, and the sums and checks are left to the records and the
 * report. The handlers mostly rename fields and turn times into text.
 */
import { ledgerPage, refuse, type Call, type Endpoints } from '../protocol/call'
import { written } from '../protocol/operator'
import { uploads } from '../uploads/records'
import { signedIn } from '../users/records'
import { programme } from './programme'
import {
  accountOf,
  income,
  incomeOf,
  levelOf,
  partnerOf,
  salesOf,
  statusOf,
  withdraw,
} from './records'
import { reportOf } from './report'

const partnerFor = (call: Call) => partnerOf(call.operator, signedIn(call).uid)

export default {
  '/market_partner/getConfig': ({ operator }) => programme(operator),
  '/market_partner/userDetail': call => accountOf(call.operator, partnerFor(call)),

  '/market_partner/userReport': call => ({
    data: reportOf(call.operator, partnerFor(call)),
  }),

  '/market_partner/incomeOrderList': call => {
    const rows = salesOf(call.operator, partnerFor(call)).map(sale => ({
      partner_order: { order_no: sale.order_no },
      status: statusOf(sale, call.operator.now()),
      createtime_text: written(sale.at),
      amount: incomeOf(sale),
      deep: levelOf(sale),
    }))
    return ledgerPage(rows, call)
  },

  '/market_partner/userTeam': call => {
    const { team, teamSales } = partnerFor(call)
    return team.map(member => {
      const { name, user_id } = member
      // Buyers are matched by object identity, which works because the sales hold the very objects
      // of the team list; copying a member on the way would leave their sums at zero. Sales less
      // than a day old count here too, unlike in the account's balance.
      const own = teamSales.filter(({ buyer, isRefunded }) => buyer === member && !isRefunded)
      const pay_money = own.reduce((total, { paid }) => total + paid, 0)
      return { name, user_id, pay_money, devote_commission: income(own) }
    })
  },

  '/market_partner/withdraw': call => {
    const { amount, remark = '', real_name = '', alipay_account = '', pay_image = '' } = call.fields
    const partner = partnerFor(call)
    // The picture already on record passes without a new upload. Any other must be among the
    // operator's uploads, and this is checked before withdraw replaces the stored payee.
    const isKnown = pay_image === partner.payee.pay_image || uploads(call.operator).has(pay_image)
    if (!isKnown) refuse('收款码不存在，请重新上传')
    const payee = { real_name, alipay_account, pay_image }
    // A missing or unreadable amount becomes NaN here, which withdraw refuses because it isn't an
    // integer.
    withdraw(call.operator, partner, { ...payee, amount: Number(amount), remark })
  },

  '/market_partner/withdrawLogs': call => {
    const rows = partnerFor(call).withdrawals.map(({ at, ...withdrawal }) => ({
      ...withdrawal,
      createtime_text: written(at),
    }))
    return ledgerPage(rows, call)
  },
} satisfies Endpoints
