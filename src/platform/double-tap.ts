/**
 * A double tap is meant for what its first tap has hit. When that opens or closes a screen, a sheet
 * or a dialog, the further taps would hit whatever lies there now, so they are swallowed.
 */
import { modals } from './dialog/dialog'

/** Taps that are this close, in milliseconds and in pixels, belong together. */
const pace = 500
const reach = 30

let last: PointerEvent | undefined
let layer: unknown

/** A mouse's clicks are counted by the browser, a finger's taps aren't. */
const continues = ({ pointerType, detail, timeStamp, clientX, clientY }: PointerEvent) =>
  pointerType === 'mouse'
    ? detail > 1
    : last !== undefined &&
      timeStamp - last.timeStamp < pace &&
      Math.hypot(clientX - last.clientX, clientY - last.clientY) < reach

/** One element shows all dialogs, one after the other. */
const layerOf = (target: Element) =>
  (target.closest('dialog') && modals.value[0]) || target.closest('dialog, .sheet, .screen')

function tapped(event: PointerEvent) {
  const target = event.target as Element
  // Keys and code make clicks without a place. Going back twice in a row is meant.
  if (!event.detail || target.closest('.bar-button')) return
  const hit = layerOf(target)
  if (!continues(event)) layer = hit
  last = event
  if (hit === layer) return
  event.preventDefault()
  event.stopPropagation()
}

addEventListener('click', tapped, true)
