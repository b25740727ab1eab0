import { peek } from '@/common/hand-over'
import { useEvent, useKept } from '@/common/screen'
import { wholeAddress } from './address'
import { readEnterprise, type Certification, type Enterprise } from './records'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** The enterprise's form, kept for a reload. `of` tells which record it began with. */
    enterpriseDraft: Enterprise & { of: string }
  }
}

/** What the form holds. A first application begins with the smallest size. */
export function useEnterpriseDraft(known?: Certification) {
  const of = String(known?.updated_at ?? '')
  const fresh = { ...readEnterprise(known ?? { size: 0 }), of }
  const isKept = peek('enterpriseDraft')?.of === of
  const draft = useKept('enterpriseDraft', isKept ? undefined : fresh, fresh)

  useEvent('companyAddressInfo', saved => {
    draft.value.company_address = wholeAddress(saved)
    draft.value.company_position = saved.company_position
  })
  return draft
}
