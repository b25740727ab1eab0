// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { modals, showModal } from './dialog/dialog'
import './double-tap'

document.body.innerHTML = `
  <div class="screen">
    <button class="bar-button"></button>
    <button id="buy"></button>
    <p tabindex="0"><button id="minus"><i></i></button></p>
  </div>
  <div class="screen"><button class="bar-button"></button><button id="pay"></button></div>
  <dialog><button id="agree"></button></dialog>`

let now = 0

/** What was tapped last at a distance from the left lies there. */
const lying = new Map<number, Element>()
// The test document has no layout, so this stands in for the hit test. It looks at x only: a later
// tap at the same x puts its element in the place of the former one.
document.elementFromPoint = x => lying.get(x) ?? null

/** Taps one element after another; gives those that have noticed. */
function tap(...taps: [selector: string, wait: number, x?: number][]) {
  // The module under test keeps its last tap between calls. Ten seconds are far beyond its 500 ms,
  // so each call begins a new series.
  now += 10_000
  return taps.flatMap(([selector, wait, clientX = 200]) => {
    const event = new MouseEvent('click', { bubbles: true, detail: 1, clientX, clientY: 700 })
    Object.defineProperties(event, {
      pointerType: { value: 'touch' },
      timeStamp: { value: (now += wait) },
    })
    const heard: string[] = []
    const button = document.querySelector<HTMLElement>(selector)!
    lying.set(clientX, button)
    button.onclick = () => heard.push(selector)
    button.dispatchEvent(event)
    return heard
  })
}

it('keeps a double tap from what has opened under the finger', () => {
  // The third tap comes 600 ms after the first but 300 ms after the second. Swallowed taps prolong
  // the series too, so it is swallowed as well.
  expect(tap(['#buy', 0], ['#pay', 300], ['#pay', 300])).toEqual(['#buy'])
  expect(tap(['#buy', 0], ['#agree', 100])).toEqual(['#buy'])
})

it('keeps it from what has taken the place of a control', () => {
  expect(tap(['#minus i', 0], ['#minus', 100], ['p', 100], ['#buy', 400])).toEqual([
    '#minus i',
    '#minus',
  ])
})

it('answers one dialog only', () => {
  document.querySelector('dialog')!.onclick = () => modals.value[0]?.close({ confirm: true })
  for (const title of ['删除？', '真的删除？']) showModal({ title })
  // Both taps hit the same button, but the first one closes the first dialog. The second is
  // swallowed because another modal is now at the head of the list.
  tap(['#agree', 0], ['#agree', 300])
  expect(modals.value.map(({ title }) => title)).toEqual(['真的删除？'])
  tap(['#agree', 0])
  expect(modals.value).toEqual([])
})

it('lets pass what is meant', () => {
  const later = tap(['#buy', 0], ['#pay', 600])
  const elsewhere = tap(['#buy', 0], ['#pay', 300, 100])
  expect([later, elsewhere]).toEqual([
    ['#buy', '#pay'],
    ['#buy', '#pay'],
  ])
  expect(tap(['#buy', 0], ['#buy', 100], ['#buy', 100])).toHaveLength(3)
  // 20 pixels are within reach, yet `#minus` still lies at x 200, so the finger has moved on.
  expect(tap(['#minus', 0], ['#buy', 100, 220])).toHaveLength(2)
  const [first, second] = ['.bar-button', '.screen + .screen .bar-button']
  expect(tap([first, 0], [second, 300])).toHaveLength(2)
})
