import type { ApiReply } from '@/api/service'
import { asCustomer } from '@/common/action'
import { asReply, dataOf, useRecord } from '@/common/loading'

/**
 * The customer's application, which has no fields if there is none. Only a clear refusal means that:
 * after a lost reply, a form that began empty would overwrite what the operator has.
 */
export const useApplication = <T extends object>(ask: () => Promise<ApiReply<T | null>>) =>
  useRecord(
    asCustomer(
      async () => {
        const reply = await ask()
        // A gateway's error page, which has no status, is no refusal.
        return reply.status >= 0 ? asReply(dataOf(reply) ?? null) : undefined
      },
      { showCancel: false },
    ),
    { read: (found): Partial<T> => ({ ...found }), of: { kind: 'profile' } },
  )
