import { subject } from '../menu'
import { dice, svg } from '../svg'
import { paper } from './papers'
import { place } from './places'
import { room } from './rooms'
import { thing } from './things'

type Draw = (what: string, view: number) => string

const kinds: Partial<Record<string, Draw>> = {
  room,
  view: place,
  notes: paper.notes,
  book: paper.book,
  card: paper.card,
  notice: paper.notice,
  food: (what, view) => subject(what)(dice(what + view)),
}

/**
 * What people photograph for a post: "guitar-2" is the second photo of a guitar, "room-kitchen-4" a room of
 * the fourth flat, "notes-高数-1" a page about 高数. All photos of one thing share its surroundings.
 */
export function photo(name: string): string {
  const [, subject, view = 1] = /^(.+?)(?:-(\d+))?$/.exec(name)!
  const [kind, ...words] = subject.split('-')
  const draw = kinds[kind]
  return svg(400, 400, draw ? draw(words.join('-'), Number(view)) : thing(subject, Number(view)))
}
