/**
 * Turns mouse drags into touch events, so that carousels, sheets and pages made for a finger also
 * work with a mouse.
 */

/** A drag begins only after this many pixels, so that its direction is clear. */
const slack = 8

let start: PointerEvent | undefined
let isDrag = false

function touch(type: string, { clientX, clientY, pageX, pageY, screenX, screenY }: PointerEvent) {
  const target = start!.target!
  const finger = { identifier: 0, target, clientX, clientY, pageX, pageY, screenX, screenY }
  const touches = type === 'touchend' ? [] : [finger]
  const event = new Event(type, { bubbles: true, cancelable: true, composed: true })
  target.dispatchEvent(
    Object.assign(event, { touches, targetTouches: touches, changedTouches: [finger] }),
  )
}

function press(event: PointerEvent) {
  isDrag = false
  if (event.pointerType !== 'mouse' || event.button !== 0) return
  start = event
  touch('touchstart', event)
}

function move(event: PointerEvent) {
  if (!start) return
  isDrag ||= Math.hypot(event.x - start.x, event.y - start.y) > slack
  if (isDrag) touch('touchmove', event)
}

function release(event: PointerEvent) {
  if (!start) return
  touch('touchend', event)
  start = undefined
}

addEventListener('pointerdown', press, true)
addEventListener('pointermove', move, true)
addEventListener('pointerup', release, true)
addEventListener('pointercancel', release, true)

/** A mouse drag ends with a click, which a finger's drag doesn't, so that click is swallowed. */
addEventListener('click', event => isDrag && event.detail && event.stopPropagation(), true)

/** A drag must not start the browser's drag-and-drop, or select text outside input fields. */
addEventListener('dragstart', event => event.preventDefault())
addEventListener('selectstart', event => {
  if (event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement)
    return
  event.preventDefault()
})

export {}
