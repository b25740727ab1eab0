import { ref } from 'vue'
import { inviteUserList } from '@/api/api-list'
import { asCustomer } from '@/common/action'
import { dataOf, joinNew, usePagedList } from '@/common/loading'
import type { Code } from '@/store/types'

interface InviteSummary {
  user_count?: Code
  /** In thousandths of a point. */
  sum_reward?: Code
}

interface InvitedFriend {
  id: Code
  child_app_user?: { name?: string; avatar?: string } | null
  /** In thousandths of a point. */
  reward_money?: Code | null
}

declare module '@/api/replies' {
  interface Replies {
    '/market_invite/userList': {
      summary?: InviteSummary | null
      list?: { data?: InvitedFriend[] | null } | null
    } | null
  }
}

/** The friends whom the customer has brought along, and what they have brought in all. */
export function useInvitedFriends() {
  const summary = ref<InviteSummary>()
  const ask = asCustomer(
    async (page: number) => {
      const reply = await inviteUserList({ page })
      if (page === 1) summary.value = dataOf(reply)?.summary ?? summary.value
      return reply
    },
    { showCancel: false },
  )
  return { summary, friends: usePagedList(ask, { join: joinNew }) }
}
