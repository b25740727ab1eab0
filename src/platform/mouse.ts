/**
 * Lets a mouse pull, swipe and turn what is made for a finger: carousels, sheets, pages. It is told as
 * the touches that a finger would have made.
 */

/** A finger counts as moving only from here on, so its direction is clear. */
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

/** A mouse clicks on what it has dragged, a finger doesn't. */
addEventListener('click', event => isDrag && event.detail && event.stopPropagation(), true)

/** Nothing is carried away or marked meanwhile, but for the text that is being typed. */
addEventListener('dragstart', event => event.preventDefault())
addEventListener('selectstart', event => {
  if (event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement)
    return
  event.preventDefault()
})

export {}
