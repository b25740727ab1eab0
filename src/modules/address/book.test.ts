/*
 * Pins the order in which `usualIn` tries the default address, the only saved one and that of the
 * last order.
 */
import { expect, it } from 'vitest'
import { newAddress, usualIn } from '.'

const address = (id: number, is_default = '0') => ({ ...newAddress(), id, is_default })
/**
 * Id 0 fails `isSaved`, so this entry never counts.
 */
const home = { ...newAddress(), id: 0, kind: 0 }

it.each([
  ['the default one', [address(1), address(2, '1')], 1, 2],
  ['the only one', [home, address(3)], 1, 3],
  ['that of the last order', [address(1), address(2)], '2', 2],
  ['none where there are several', [address(1), address(2)], '', undefined],
  ['none that isn’t set yet', [home], 0, undefined],
])('an order begins with %s', (_, book, last, id) => expect(usualIn(book, last)?.id).toBe(id))
