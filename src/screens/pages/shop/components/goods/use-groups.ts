import { computed, ref } from 'vue'
import { grouponOpenDetail, grouponOpenList } from '@/api/api-list'
import { dealOf } from '@/common/fun/marketing-goods'
import { unlessEnded, useRecord } from '@/common/loading'
import { userIsLogin } from '@/common/session'
import { same } from '@/common/values'
import { leaderOf, type GoodsDetail } from '@/modules/goods-page'
import { useStore } from '@/store'
import type { Code } from '@/store/types'

/** The groups of a group meal that wait for members, and the one that the customer was invited to. */
export function useGroups(groupon_open_id: Code) {
  const store = useStore()
  /** Both are asked at once, and by themselves when a group's time is up: one dialog is enough. */
  const parallel = { repeats: true }
  const list = useRecord((groupon_id?: Code) =>
    grouponOpenList({ groupon_id, groupon_open_id }, parallel),
  )
  const invitation = useRecord(() => grouponOpenDetail({ groupon_open_id }, parallel))

  async function loadInvitation() {
    if (Number(groupon_open_id) && (await userIsLogin({ showCancel: false }))) {
      await invitation.load()
    }
  }

  /** Closed once, the invitation does not come back. */
  const handHideJoinGrouponModal = ref(false)
  const isInvited = computed(() => {
    const group = invitation.value
    const leader = group && leaderOf(group)
    const isForeign = leader && !same(leader.user_id, store.userInfo.uid)
    return Boolean(isForeign && Number(group.ended_at_timer) > 0)
  })

  return {
    grouponList: computed(() => list.value ?? []),
    /** The groups that can be joined. An invitation may come before the list, or without it. */
    joinable: computed(() => [list.value ?? [], invitation.value ?? []].flat()),
    grouponOpenDetail: computed(() => invitation.value),
    showJoinGrouponModal: computed({
      get: () => isInvited.value && !handHideJoinGrouponModal.value,
      set: isShown => (handHideJoinGrouponModal.value ||= !isShown),
    }),
    load(goods: GoodsDetail) {
      if (dealOf(goods) !== 'groupon') return list.reset()
      list.load(goods.groupon?.id).catch(unlessEnded)
      loadInvitation().catch(unlessEnded)
    },
    /** A group's time is up. It may stand in several places, whose countdowns end together. */
    endOfTime() {
      if (list.asking) return
      list.retry().catch(unlessEnded)
      loadInvitation().catch(unlessEnded)
    },
  }
}

export type Groups = ReturnType<typeof useGroups>
