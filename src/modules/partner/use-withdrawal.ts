import { computed, reactive, watch } from 'vue'
import { need, told, useAction } from '@/common/action'
import { useDelay, useEntry } from '@/common/screen'
import { mathFloor, thousandths } from '@/common/values/thousandths'
import { usePartnerAccount } from './account'
import { faultOf, hintFor, isFilledIn, knownPayee, withdraw, type Withdrawal } from './withdrawal'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The withdrawal being filled in. */
    withdrawalDrafts: Record<string, Withdrawal>
  }
}

/** The form of a withdrawal, and the account that the money comes from. */
export function useWithdrawal() {
  const blank = { real_name: '', alipay_account: '', pay_image: '', byCode: false }
  const { before, keep } = useEntry('withdrawalDrafts', '')
  const draft = reactive(before ?? { amount: '', payee: { ...blank }, remark: '' })

  const payeeText = () => JSON.stringify(draft.payee)
  /** The payee as the form has filled it in, until the partner sends one. */
  let filledIn: string | undefined = JSON.stringify(blank)
  // The partner's next visit may find another payee there.
  keep(() => (payeeText() === filledIn ? { ...draft, payee: { ...blank } } : draft))

  const account = usePartnerAccount(known => {
    // The money must go to the payee on the screen, so one that the partner has changed or sent stays.
    if (payeeText() !== filledIn) return
    Object.assign(draft.payee, knownPayee(known))
    filledIn = payeeText()
  })
  const withdrawable = computed(() => Math.max(0, mathFloor(account.value?.balance)))

  const delay = useDelay()
  watch(
    () => draft.amount,
    typed => {
      const amount = thousandths(typed)
      if (amount > thousandths(withdrawable.value)) draft.amount = withdrawable.value
      if (!Number.isNaN(amount)) return
      told('请准确输入金额')
      delay(50, () => (draft.amount = ''))
    },
    // The field must have taken in what was typed, or it won't notice that the amount is back.
    { flush: 'post' },
  )

  const submit = useAction(async () => {
    const fault = isFilledIn(draft) ? faultOf(draft, account.value?.min_withdraw) : hintFor(draft)
    need(!fault, fault!)
    filledIn = undefined
    const reply = await withdraw(draft)
    if (reply?.status === 1) draft.amount = ''
    // Without a reply, nothing more can be sent until the balance shows what became of it.
    if (!reply) account.reset()
    account.load()
  })

  return { draft, account, withdrawable, submit }
}
