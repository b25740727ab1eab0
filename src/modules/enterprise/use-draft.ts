import { saveData } from '@/common/fun'
import { give, peek } from '@/common/hand-over'
import { useEntries, useEvent } from '@/common/screen'
import { events } from '@/platform/events'
import { addressFields, type CompanyAddress } from './address'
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
  const draft = useEntries('enterpriseDraft', { ...readEnterprise(known ?? { size: 0 }), of })

  useEvent('companyAddressInfo', saved => Object.assign(draft.value, addressFields(saved)))
  return draft
}

export function saveAddress(saved: CompanyAddress) {
  saveData('companyAddressInfo', saved)
  // After a reload, the form below has yet to open again and can't hear the event.
  const draft = peek('enterpriseDraft')
  if (draft) give('enterpriseDraft', { ...draft, ...addressFields(saved) })
  events.emit('companyAddressInfo', saved)
}
