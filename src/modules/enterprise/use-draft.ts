import { saveData } from '@/common/fun'
import { give, peek } from '@/common/hand-over'
import { useEvent, useForm } from '@/common/screen'
import { events } from '@/platform/events'
import { addressFields, type CompanyAddress } from './address'
import { readEnterprise, type Certification, type Enterprise } from './records'

declare module '@/common/hand-over' {
  interface HandOvers {
    /** What enterprises tell, by the application that they correct. */
    enterpriseDrafts: Record<string, Enterprise>
  }
}

/** What the form holds. A first application begins with the smallest size. */
export function useEnterpriseDraft(known?: Certification) {
  const draft = useForm('enterpriseDrafts', readEnterprise(known ?? { size: 0 }), known?.updated_at)
  useEvent('companyAddressInfo', saved => Object.assign(draft.value, addressFields(saved)))
  return draft
}

export function saveAddress(saved: CompanyAddress) {
  saveData('companyAddressInfo', saved)
  // After a reload, the form below has yet to open again and can't hear the event.
  const drafts = Object.entries(peek('enterpriseDrafts') ?? {})
  const filled = drafts.map(([of, draft]) => [of, { ...draft, ...addressFields(saved) }])
  give('enterpriseDrafts', Object.fromEntries(filled))
  events.emit('companyAddressInfo', saved)
}
