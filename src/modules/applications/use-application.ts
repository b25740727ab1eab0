import { askToLogin } from '@/api/reports'
import { StepEnded, type ApiReply } from '@/api/service'
import { signedIn } from '@/common/action'
import { asReply, dataOf, useRecord } from '@/common/loading'

/**
 * The customer's application, which has no fields if there is none. Only a clear refusal means that:
 * after a lost reply, a form that began empty would overwrite what the operator has.
 */
export const useApplication = <T extends object>(ask: () => Promise<ApiReply<T | null>>) =>
  useRecord(
    async () => {
      await signedIn({ showCancel: false })
      const reply = await ask()
      if (reply.status === -1) {
        // The request layer is silent about these requests.
        askToLogin(reply.msg)
        throw new StepEnded('goLogin')
      }
      // A gateway's error page has no status.
      return typeof reply.status === 'number' ? asReply(dataOf(reply) ?? null) : undefined
    },
    { read: (found): Partial<T> => ({ ...found }) },
  )
