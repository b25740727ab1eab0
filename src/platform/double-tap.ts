/**
 * Taps in quick succession are meant for what the first one has hit. When that opens or closes a
 * screen, a sheet or a dialog, or gives way to another control, the further taps would hit whatever
 * lies there now, so they are swallowed.
 */
import { modals, type Modal } from './dialog/dialog'

/** Taps that are this close, in milliseconds and in pixels, belong together. */
const pace = 500
const reach = 30

interface Hit {
  control: Element
  /** One element shows all dialogs, one after the other. */
  dialog?: Modal
  place: [x: number, y: number]
}

let first: Hit | undefined
let last: PointerEvent | undefined

/** A mouse's clicks are counted by the browser, a finger's taps aren't. */
const continues = ({ pointerType, detail, timeStamp, clientX, clientY }: PointerEvent) =>
  pointerType === 'mouse'
    ? detail > 1
    : last !== undefined &&
      timeStamp - last.timeStamp < pace &&
      Math.hypot(clientX - last.clientX, clientY - last.clientY) < reach

const controlOf = (target: Element) => target.closest('button, a, label, [tabindex]') ?? target

/** If the control still lies where it was hit, the finger has moved on to its neighbour. */
const isMeant = ({ control, dialog, place }: Hit, target: Element) =>
  dialog === modals.value[0] &&
  (control.contains(target) || control.contains(document.elementFromPoint(...place)))

function tapped(event: PointerEvent) {
  const target = event.target as Element
  // Keys and code make clicks without a place. Going back twice in a row is meant.
  if (!event.detail || target.closest('.bar-button')) return
  if (!first || !continues(event)) {
    const place: Hit['place'] = [event.clientX, event.clientY]
    first = { control: controlOf(target), dialog: modals.value[0], place }
  }
  last = event
  if (isMeant(first, target)) return
  event.preventDefault()
  event.stopPropagation()
}

addEventListener('click', tapped, true)
