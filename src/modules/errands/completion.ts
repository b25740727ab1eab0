import { addressWords } from '../address'
import type { End, EndItem } from './ends'
import { isDriving, type PerfectAddress, type PerfectAddressEntry } from './records'
import { endAt, type Site } from './standing'

/** An address with what it needs. Whoever rides along can be asked for the rest. */
function entryAt(site: Site, end: End): PerfectAddressEntry {
  const isNeeded = !isDriving(site.typeInfo?.kind)
  const { addressTitle, area, position, content, addition_text, name, phone } = endAt(site, end)
  return {
    ...{ addressTitle, area, position, content, addition_text, name, phone },
    isRequiredPhone: end === 'rider' || isNeeded,
    isRequiredName: end === 'receive' && isNeeded,
  }
}

/** The addresses of an errand, as they are completed before its form opens. */
export const addressesOf = (site: Site): PerfectAddress => ({
  rider: entryAt(site, 'rider'),
  receive: entryAt(site, 'receive'),
})

/** What an address lacks: "phone" if only its number is wrong. */
export function gapOf(entry: PerfectAddressEntry) {
  const { position, name, phone, isRequiredName, isRequiredPhone } = entry
  if (!position || (isRequiredName && !name) || (isRequiredPhone && !phone)) return 'something'
  return isRequiredPhone && !addressWords.isPhone(phone) ? 'phone' : undefined
}

/** The first address that lacks something. */
export const firstGap = (items: EndItem[], addresses: PerfectAddress) =>
  items
    .map(({ form_name }, index) => ({ index, gap: gapOf(tidy(addresses[form_name])) }))
    .find(({ gap }) => gap)

/** Takes off the spaces that a pasted name or number brings. */
function tidy(entry: PerfectAddressEntry): PerfectAddressEntry {
  const text = (part: 'content' | 'name' | 'phone') => String(entry[part] ?? '').trim()
  return { ...entry, content: text('content'), name: text('name'), phone: text('phone') }
}
