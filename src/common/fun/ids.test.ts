import { expect, test } from 'vitest'
import { crc32, uuid } from './ids'

test('ids have the layout of version 4', () => {
  expect(uuid()).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/)
  expect(uuid('')).toMatch(/^[\da-f]{12}4[\da-f]{19}$/)
})

test('the checksum agrees with the standard', () => {
  expect(crc32(new TextEncoder().encode('123456789'))).toBe(0xcbf43926)
})
