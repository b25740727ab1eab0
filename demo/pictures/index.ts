import { createHash } from 'node:crypto'
import { Hono } from 'hono'
import { banner } from './banners'
import { club } from './clubs'
import { exchangeItem } from './exchange'
import { fixed } from './fixed'
import { guide } from './guides'
import { cover } from './live'
import { subject } from './menu'
import { paper } from './papers'
import { photo } from './photos'
import { poster } from './posters'
import { prize } from './prizes'
import { room } from './rooms'
import { ride, runner } from './runners'
import { avatar, categoryIcon, shopSign } from './signs'
import { dice, emoji, rect, svg, text, type Dice } from './svg'

const scene = (name: string, dice: Dice) => svg(400, 400, subject(name)(dice))

/** A goods picture with a few words, in the shape of a card in a chat. */
const card = (name: string, dice: Dice) =>
  svg(
    500,
    400,
    `<g transform="translate(0 -70)scale(1.25)">${subject(name)(dice)}</g>` +
      rect(0, 322, 500, 78, '#f0621f') +
      text('叫上朋友，一起吃更划算', 250, 373, 34, '#fff'),
  )

/** A photo of what a shop is known for, upright or lying. */
function front(name: string, dice: Dice) {
  const height = dice.pick([320, 400, 480, 560])
  const scale = Math.max(1, height / 400)
  const place = `translate(${200 - 200 * scale} ${height / 2 - 200 * scale})scale(${scale})`
  return svg(400, height, `<g transform="${place}">${subject(name)(dice)}</g>`)
}

/** How the pictures of a folder are drawn; any other folder holds plain photos. */
const folders: Partial<Record<string, (name: string, dice: Dice) => string>> = {
  shops: shopSign,
  banners: banner,
  tags: categoryIcon,
  icons: categoryIcon,
  avatars: avatar,
  cards: card,
  clubs: club,
  exchange: exchangeItem,
  fronts: front,
  live: cover,
  guides: guide,
  papers: paper,
  posters: poster,
  posts: photo,
  prizes: prize,
  rooms: room,
  runners: runner,
  rides: ride,
  stickers: name => svg(120, 120, emoji(name, 60, 60, 116)),
}

/** Draws the picture that a path of the image host names. */
export function draw(path: string): string {
  const plain = path.replace(/@!.*$/, '').replace(/\.\w+$/, '')
  const own = fixed(plain)
  if (own) return own
  const [, folder] = plain.split('/')
  const name = plain.slice(plain.lastIndexOf('/') + 1)
  return (folders[folder] ?? scene)(name, dice(plain))
}

const KEPT = 1500
const drawn = new Map<string, { body: string; etag: string }>()

function picture(path: string) {
  const kept = drawn.get(path)
  if (kept) return kept
  if (drawn.size >= KEPT) drawn.delete(drawn.keys().next().value!)
  const body = draw(path)
  const etag = `"${createHash('sha1').update(body).digest('base64url')}"`
  const made = { body, etag }
  drawn.set(path, made)
  return made
}

/** The operator's image host. Whatever path the app asks for, it gets a picture that suits it. */
export const pictures = new Hono()

pictures.get('/:path{.+}', c => {
  const { body, etag } = picture(`/${c.req.param('path')}`)
  c.header('ETag', etag)
  c.header('Cache-Control', 'public, max-age=604800')
  if (c.req.header('if-none-match') === etag) return c.body(null, 304)
  return c.body(body, 200, { 'Content-Type': 'image/svg+xml' })
})
