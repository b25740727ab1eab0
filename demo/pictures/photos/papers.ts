/*
 * Draws paper things for the photos of posts: notes, books, cards and notices. The photo function
 * in demo/pictures/photos/index.ts picks one by the first word of a name, passes the remaining
 * words and the view number, and wraps the markup in a 400 by 400 svg. Most of them lie on desk,
 * and turned tilts a sheet together with its shadow. A book takes its dice from the title alone,
 * so its views agree in colour, while notes add the page and vary with it.
 */
import { dice, emoji, rect, text, type Dice } from '../svg'
import { daylight } from './things'

/**
 * The light goes on last, over the things. They are joined without a gap, so a group may open in
 * one argument and close in a later one, as card does.
 */
const desk = (...things: string[]) =>
  rect(0, 0, 400, 400, '#c99a6b') +
  '<path d="M0 96q200-18 400 6M0 210q180 20 400-8M0 322q200-14 400 10" fill="none" stroke="#a9784b" stroke-width="3" opacity=".5"/>' +
  things.join('') +
  daylight

/**
 * Turns around the middle of the photo. The shadow is inside the group and tilts with the sheet, 8
 * to the right of and 10 below the page that notes draws.
 */
const turned = (turn: number, ...parts: string[]) =>
  `<g transform="rotate(${turn} 200 200)">${rect(70, 40, 276, 352, '#0003', 4)}${parts.join('')}</g>`

const inks = ['#2f4a7a', '#3a3a3c', '#24557a']

/** A line of handwriting from 100 to 300 at the most. */
function scribble(y: number, { between }: Dice) {
  let path = `M100 ${y}`
  // The end is rolled anew at each step, which makes the lines uneven. A step of 9 equals the 5
  // and 4 that the two curves advance, so x follows the pen: a line ends at 208 at the earliest
  // and 298 at the latest.
  for (let x = 100; x < between(200, 290); x += 9) path += `q3-${between(5, 12)} 5 0t4 0`
  return path
}

/** What stands between the lines, such as a curve or a table. */
const figures = [
  '<path d="M130 330v-74M130 330h120M134 324q28-8 44-40t62-24" fill="none" stroke="#c2453a" stroke-width="3"/>',
  '<path d="M110 262h170v66H110zM110 284h170M110 306h170M166 262v66M222 262v66" fill="none" stroke="#2f6d4f" stroke-width="2.5"/>',
  '<path d="M196 258l-70 68h140zM196 258v68M160 292h72" fill="none" stroke="#c2453a" stroke-width="3"/>',
  '<path d="M120 296a28 28 0 1 1 56 0 28 28 0 1 1-56 0M176 296h50M226 274h54v44h-54z" fill="none" stroke="#2f6d4f" stroke-width="3"/>',
]

function notes(title: string, page: number) {
  // Text plus number joins them, so another page of the same notes gets its own dice.
  const chance = dice(title + page)
  const ink = chance.pick(inks)
  // The rules lie 24 apart from 112 to 352. Handwriting starts on the second, at 136, and the
  // marker's three heights are each 15 above a written line: 121 belongs to 136, 145 to 160 and
  // 193 to 208.
  const rules = Array.from({ length: 11 }, (_, i) => `M64 ${112 + i * 24}h272`).join('')
  return desk(
    turned(
      chance.between(-7, 7),
      rect(62, 30, 276, 352, '#fffdf4', 4),
      `<path d="${rules}" stroke="#cfe0ea" stroke-width="1.5"/><path d="M90 32v348" stroke="#f0b9b0" stroke-width="2"/>`,
      text(page > 1 ? `${title} ${page}` : title, 102, 82, 30, ink, ''),
      rect(98, chance.pick([121, 145, 193]), 150, 18, '#ffe66b', 3).replace(
        '/>',
        ' opacity=".7"/>',
      ),
      `<path d="${[136, 160, 184, 208, 232].map(y => scribble(y, chance)).join('')}" fill="none" stroke="${ink}" stroke-width="2.4"/>`,
      figures[page % figures.length],
    ),
    emoji('pen', 356, 330, 96, 10),
  )
}

/**
 * The first colour is the cover and also the title's ink on a label of the second, so a pair needs
 * contrast.
 */
const covers = [
  ['#2f6d9c', '#f4d58a'],
  ['#b8473a', '#ffe9c9'],
  ['#3f7d5c', '#f6efd0'],
  ['#6a4f94', '#f0d9f2'],
  ['#d98a2b', '#fff4d9'],
]

function cover(title: string) {
  // Fresh dice from the title give the front and the back of a book the same colours.
  const [ground, light] = dice(title).pick(covers)
  // Keeps the title inside the label, which is 182 wide: six characters get size 28, while three
  // would get 56 and are held to 54. An empty title divides to Infinity, which also ends up as 54.
  const size = Math.min(54, 168 / title.length)
  return (
    rect(84, 44, 232, 312, ground, 6) +
    rect(84, 44, 18, 312, '#0003', 4) +
    rect(118, 92, 182, 96, light, 4) +
    text(title, 209, 140 + size * 0.36, size, ground) +
    `<path d="M118 300h110M118 318h70" stroke="${light}" stroke-width="6"/>` +
    `<path d="M230 250a34 34 0 1 0 .1 0M250 236l34-34" fill="none" stroke="${light}" stroke-width="5" opacity=".6"/>`
  )
}

/** The cover, a page inside, then the back with what it has been through. */
const bookViews = [
  (title: string) => desk(turned(-5, cover(title)), emoji('pencil', 356, 330, 80, 20)),
  (title: string) => {
    const chance = dice(title)
    // Nine lines at most 118 long stay on their page: from 56 they reach 174, from 222 they reach
    // 340. The markers below cover the second line on the left, at 148, and the sixth on the
    // right, at 220.
    const lines = (x: number) =>
      Array.from({ length: 9 }, (_, i) => `M${x} ${130 + i * 18}h${chance.between(80, 118)}`).join(
        '',
      )
    // The two pages meet at 200. Six characters of the title at size 18 take about 108, which fits
    // the left page.
    return desk(
      rect(40, 90, 320, 226, '#0003', 6),
      rect(34, 80, 166, 226, '#fffdf6', 6) + rect(200, 80, 166, 226, '#fbf7ea', 6),
      `<path d="${lines(56)}${lines(222)}" stroke="#8f8a80" stroke-width="5" opacity=".6"/>`,
      rect(54, 142, 112, 14, '#ffe66b').replace('/>', ' opacity=".6"/>'),
      rect(220, 214, 100, 14, '#9be3bd').replace('/>', ' opacity=".6"/>'),
      text(title.slice(0, 6), 58, 112, 18, '#5b564c', ''),
    )
  },
  (title: string) =>
    desk(
      turned(8, cover(title).replaceAll(/<text.*?<\/text>/g, '')),
      emoji('hot-beverage', 84, 330, 110),
    ),
]

/** A lost card with its owner's picture, but not the name. */
const card = (title: string) =>
  desk(
    '<g transform="rotate(-9 200 200)">',
    rect(56, 108, 300, 190, '#0004', 16) + rect(50, 100, 300, 190, '#fff', 16),
    '<path d="M50 150v-34a16 16 0 0 1 16-16h268a16 16 0 0 1 16 16v34z" fill="#2c7fb8"/>',
    text(title, 200, 136, 26, '#fff'),
    rect(72, 170, 76, 98, '#d7e6f0', 6) + emoji('bust-in-silhouette', 110, 222, 74),
    '<path d="M172 190h140M172 216h110M172 242h126" stroke="#c9d3da" stroke-width="12" stroke-linecap="round"/>',
    '</g>',
  )

/** A sheet on a wall, with a few words. */
const notice = (words: string) =>
  rect(0, 0, 400, 400, '#d8c6ac') +
  '<path d="M0 80h400M0 160h400M0 240h400M0 320h400M100 0v80M260 80v80M120 160v80M280 240v80M140 320v80" stroke="#c2ad8f" stroke-width="4"/>' +
  turned(
    dice(words).between(-4, 4),
    rect(62, 60, 276, 292, '#fffef8', 2),
    rect(160, 44, 80, 28, '#f3e2a0', 2).replace('/>', ' opacity=".85"/>'),
    ...words
      .split('-')
      .map((line, i, { length }) =>
        text(
          line,
          200,
          206 + (i - (length - 1) / 2) * 72 + 14,
          Math.min(i ? 38 : 54, 250 / line.length),
          i ? '#3a3a3c' : '#c2372c',
        ),
      ),
  )

export const paper = {
  notes,
  // Views count from 1 and start over after the third, so view 4 shows the cover again.
  book: (title: string, view: number) => bookViews[(view - 1) % bookViews.length](title),
  card,
  notice,
}
