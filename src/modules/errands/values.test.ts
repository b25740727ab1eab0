import { expect, it } from 'vitest'
import { cardsOf } from './form'
import type { RunFormItem } from './records'
import { newErrand } from './state'
import { shownValue } from './values'

it.each<[string, string | number, string]>([
  ['pick_tail', '0000', '0000'],
  ['pick_tail', '', ''],
  ['tips', 0, ''],
  ['tips', 0.5, '0.5'],
  ['price', '0.00', ''],
])('shows the %s %j as "%s"', (form_name, value, text) => {
  const errand = newErrand()
  Object.assign(errand.chosen.values, { [form_name]: value })
  const item = { type: 'input', form_name } as RunFormItem
  const [[field]] = cardsOf({ id: 1, type_id: 1, name: '', kind: 'send', forms: [item] })
  expect(shownValue(errand, field)).toBe(text)
})
