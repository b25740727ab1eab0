import { bothEnds, type End } from './ends'
import { isDriving } from './records'
import { endAt, enterAt, isSame, leaveAt, spot, type Site } from './standing'
import type { Choices } from './state'

/**
 * Whether nothing holds an errand at a typed door that it shows: the door was typed before the phone was found, or
 * the phone was looked for again. A ride goes on following the phone.
 */
export function isLoose(site: Site, end: End) {
  const { place, typed } = site.chosen.ends[end] ?? {}
  const { position, content, source } = endAt(site, end)
  const isHeld = typed?.doorOf && (place || source === 'given' || isDriving(site.typeInfo?.kind))
  return Boolean(position && content && content === typed?.content && !isHeld)
}

/** A door belongs to the place where it is shown first. */
export const tieDoor = (site: Site, end: End) => enterAt(site, end, site.chosen.ends[end]!.typed!)

/** An end whose door was typed where the phone had found itself, if that is elsewhere by now. */
export function leftBehind({ chosen, known }: Site) {
  const found = spot(known.here ?? {})
  const end = bothEnds.find(end => {
    const { place, typed } = chosen.ends[end] ?? {}
    return place?.source === 'here' && typed?.content && found.position && !isSame(place, found)
  })
  return end && { end, found }
}

/** Nothing holds an errand where the phone was once the door that was typed there is gone. Returns whether one is. */
export function letGo(chosen: Choices) {
  const free = bothEnds.filter(end => {
    const { place, typed } = chosen.ends[end] ?? {}
    return place?.source === 'here' && !typed?.content
  })
  for (const end of free) leaveAt(chosen, end)
  return free.length > 0
}
