import type { Code } from '@/store/types'

/** An order that earned the partner something. */
export interface IncomeOrder {
  partner_order?: { order_no?: string } | null
  status: Code
  createtime_text: string
  /** In thousandths. */
  amount: Code
  /** How many invitations lie between the partner and the buyer. */
  deep: Code
}

export interface TeamMember {
  name: string
  user_id?: Code
  /** In thousandths, as is `devote_commission`. */
  pay_money: Code
  /** What the member's orders have earned the partner. */
  devote_commission: Code
}

declare module '@/api/replies' {
  interface Replies {
    '/market_partner/incomeOrderList': { data?: IncomeOrder[] | null } | null
    '/market_partner/userTeam': TeamMember[] | null
  }
}

interface IncomeTag {
  text: string
  tone?: 'green' | 'red'
}

export const incomeStates: Partial<Record<number, IncomeTag>> = {
  0: { text: '待结算' },
  1: { text: '已结算', tone: 'green' },
  2: { text: '已失效', tone: 'red' },
}

export const incomeLevels: Partial<Record<number, string>> = {
  1: '一级分销',
  2: '二级分销',
  3: '三级分销',
}
