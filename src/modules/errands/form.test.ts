/*
 * Checks how cardsOf splits a form into cards and what it leaves out. Forms are written as short
 * names, which become the ids, so that the drawn cards can be read back as names.
 */
import { expect, it } from 'vitest'
import { cardsOf } from './form'
import type { RunFormItem, RunType } from './records'

/**
 * No kind of field has the type "voice", so it stands for one that isn't drawn.
 */
const fields: Record<string, [type: string, form_name?: string]> = {
  code: ['checkbox', 'goodcode'],
  box: ['checkbox', 'ride_box'],
  alone: ['checkbox', 'service_exclusive'],
  voice: ['voice', 'voice_note'],
  line: ['separate'],
  gap: ['bgSeparate'],
}

const errandOf = (names: string[], more: Partial<RunType> = {}): RunType => {
  const forms = names.map(name => {
    const [type, form_name = ''] = fields[name]
    return { id: name, type, form_name } as RunFormItem
  })
  return { id: 1, type_id: 1, name: '', kind: 'buy', forms, ...more }
}

// Without their flags, "code" and "alone" go first. Both lines around "box" then divide nothing
// and go too.
it.each<[string, string, string, Partial<RunType>?]>([
  ['a card between two gaps', 'gap box gap box gap', 'box | box'],
  [
    'switches that this errand has',
    'code line alone',
    'code line alone',
    { goodcode: '1', service_exclusive: 1 },
  ],
  ['no line beside a switch that it lacks', 'code line box line alone', 'box'],
  ['one line in place of a field and its lines', 'box line code line box', 'box line box'],
  ['no card of lines and unknown fields', 'voice line gap box', 'box'],
])('draws %s', (_, names, drawn, more) => {
  const cards = cardsOf(errandOf(names.split(' '), more))
  expect(cards.map(card => card.map(({ id }) => id).join(' ')).join(' | ')).toBe(drawn)
})
