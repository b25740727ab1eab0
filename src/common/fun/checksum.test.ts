/*
 * Checks the result for the digits 1 to 9, the customary check value of CRC-32.
 */
import { expect, test } from 'vitest'
import { crc32 } from './checksum'

test('the checksum agrees with the standard', () => {
  expect(crc32(new TextEncoder().encode('123456789'))).toBe(0xcbf43926)
})
