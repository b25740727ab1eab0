import { circle, dice, emoji, rect, run, svg } from './svg'

/** By club: the light and the dark of its emblem, and the lawn that it meets on. */
const palettes = [
  ['#ffd08a', '#ff8a4c', '#f6b26b'],
  ['#a6e3c0', '#3fae83', '#7cc9a0'],
  ['#a9d4ff', '#4f8ff0', '#8fc0ee'],
  ['#d3c2ff', '#8a68ec', '#b6a0ee'],
  ['#ffc3cf', '#f2688d', '#f0a3b6'],
  ['#ffe08a', '#f2a92c', '#eec466'],
]

const flags = (colours: string[]) =>
  '<path d="M-10 34Q185 96 375 58T760 40" fill="none" stroke="#fff" stroke-width="4"/>' +
  [
    [40, 50],
    [120, 68],
    [200, 75],
    [280, 72],
    [360, 61],
    [440, 49],
    [520, 41],
    [600, 38],
    [680, 38],
  ]
    .map(([x, y], i) => `<path d="M${x - 20} ${y}h40l-20 38z" fill="${colours[i % 3]}"/>`)
    .join('')

/** The club's things on the lawn, the first one in the middle. */
const wall = ([light, dark, lawn]: string[], [main, left, right = left]: string[]) =>
  svg(
    750,
    420,
    `<defs>${run('sky', [light, '#fffdf8'])}${run('lawn', [lawn, dark])}</defs>` +
      rect(0, 0, 750, 420, 'url(#sky)') +
      circle(375, 230, 190, '#fff', 'opacity=".45"') +
      circle(375, 230, 136, '#fff', 'opacity=".5"') +
      '<path d="M0 330Q375 262 750 330v90H0z" fill="url(#lawn)"/>' +
      flags(['#fff', dark, '#ffd24d']) +
      '<g fill="#0002"><ellipse cx="375" cy="350" rx="104" ry="14"/><ellipse cx="140" cy="358" rx="62" ry="10"/><ellipse cx="610" cy="358" rx="62" ry="10"/></g>' +
      emoji(left, 140, 292, 136) +
      emoji(right, 610, 292, 136) +
      emoji(main, 375, 238, 224),
  )

const emblem = ([light, dark]: string[], main: string) =>
  svg(
    400,
    400,
    `<defs>${run('ground', [light, dark], 'x2="1" y2="1"')}</defs>` +
      rect(0, 0, 400, 400, 'url(#ground)') +
      circle(330, 70, 130, '#fff', 'opacity=".16"') +
      circle(60, 360, 110, '#fff', 'opacity=".14"') +
      circle(200, 200, 156, '#fff', 'opacity=".9"') +
      emoji(main, 200, 200, 214),
  )

/** A club's emblem by its thing, such as "guitar"; "guitar_microphone_sparkles" is a picture for its wall. */
export function club(name: string): string {
  const things = name.split('_')
  const colours = dice(things[0]).pick(palettes)
  return things.length > 1 ? wall(colours, things) : emblem(colours, things[0])
}
