import { watch } from 'vue'
import {
  campusInfoUserAuthDetail,
  getRiderEvaluateHandleResult,
  hasRemind,
  rechargeBalance,
  vipLevelList,
} from '@/api/api-list'
import { onceAsked } from '@/api/service'
import { socket } from '@/common/chat/socket'
import { asReply, dataOf, useRecord } from '@/common/loading'
import { mixinHasLogin } from '@/common/mixin'
import { onShow, useShown } from '@/common/screen'
import { getProfile } from '@/common/session'
import { isOne } from '@/common/values'
import { useStore } from '@/store'
import type { Code } from '@/store/types'
import { readLevels } from '../levels'
import { useTopUpNews } from '../stored-value'

declare module '@/api/replies' {
  interface Replies {
    '/my/has_remind': { unused_coupons?: Code } | null
    /** `notifiy` is 1 when the operator has dealt with a runner's review that the customer wrote. */
    '/notify/getRiderEvaluateHandleResult': { notifiy?: Code } | null
  }
}

const parallel = { repeats: true }

/** What belongs to the signed-in customer. It is asked for anew each time the screen is shown. */
export function useAccount() {
  const store = useStore()
  const shown = useShown()

  const levels = useRecord(() => vipLevelList({}, parallel), { read: readLevels })
  const reminders = useRecord(() => hasRemind({}, parallel))
  const balance = useRecord(() => rechargeBalance({}, parallel))
  // A refusal means that the customer has none.
  const identity = useRecord(async () =>
    asReply(dataOf(await campusInfoUserAuthDetail({}, parallel)) ?? null),
  )
  const reviewResult = useRecord(() => getRiderEvaluateHandleResult({}, parallel))

  const load = onceAsked(() => {
    const { vip_config_status, member_store_value_config } = store.settings
    getProfile()
    if (isOne(vip_config_status)) levels.load()
    reminders.load()
    if (isOne(member_store_value_config?.my_show_status)) balance.load()
    reviewResult.load()
    identity.load()
  })
  onShow(() => !store.isAudit && mixinHasLogin() && load())

  useTopUpNews(balance.load)

  // The line may open only after the screen, and takes nothing before.
  watch(
    () => shown.value && socket.socketOpen && !store.isAudit,
    isReady => isReady && socket.groupListSend(),
    { immediate: true },
  )

  const all = [levels, reminders, balance, identity, reviewResult]
  watch(
    () => store.userInfo.token,
    () => all.forEach(record => record.reset()),
  )

  return { levels, reminders, balance, identity, reviewResult }
}

export type Account = ReturnType<typeof useAccount>
