import { computed, reactive, shallowRef, watch } from 'vue'
import { need, told, useAction } from '@/common/action'
import { useDelay, useEntered } from '@/common/screen'
import { mathFloor, thousandths } from '@/common/values/thousandths'
import type { Code } from '@/store/types'
import { usePartnerAccount } from './account'
import { faultOf, hintFor, isFilledIn, knownPayee, withdraw, type Payee } from './withdrawal'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The withdrawal being filled in. Without a payee, it goes to the known one. */
    withdrawalDrafts: Record<string, { amount: Code; payee?: Payee; remark: string }>
  }
}

/** The form of a withdrawal, and the account that the money comes from. */
export function useWithdrawal() {
  const draft = useEntered('withdrawalDrafts', { amount: '', remark: '' })
  const account = usePartnerAccount()
  const withdrawable = computed(() => Math.max(0, mathFloor(account.value?.balance)))

  /** The one that this form has sent money to. The next form takes it from the account. */
  const paid = shallowRef<Payee>()
  /** The one of the last withdrawal, until the partner changes it. */
  const payee = computed(
    () => draft.value.payee ?? paid.value ?? reactive(knownPayee(account.value)),
  )
  const keepPayee = () => (draft.value.payee = payee.value)
  watch(payee, (now, before) => now === before && keepPayee(), { deep: true })

  const delay = useDelay()
  watch(
    () => draft.value.amount,
    typed => {
      const amount = thousandths(typed)
      if (amount > thousandths(withdrawable.value)) draft.value.amount = withdrawable.value
      if (!Number.isNaN(amount)) return
      told('请准确输入金额')
      delay(50, () => (draft.value.amount = ''))
    },
    // The field must have taken in what was typed, or it won't notice that the amount is back.
    { flush: 'post' },
  )

  const withdrawal = computed(() => ({ ...draft.value, payee: payee.value }))
  const isComplete = computed(() => isFilledIn(withdrawal.value))

  const submit = useAction(async () => {
    const fault = isComplete.value
      ? faultOf(withdrawal.value, account.value?.min_withdraw)
      : hintFor(withdrawal.value)
    if (fault) need(...fault)
    // The money must go to the payee on the screen, though the account may name another one by then.
    keepPayee()
    await withdraw(withdrawal.value, draft)
    paid.value = payee.value
    delete draft.value.payee
  })

  return { draft, payee, account, withdrawable, isComplete, submit }
}
