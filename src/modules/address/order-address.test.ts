/*
 * Runs each case both ways: the parts must join into the text, and the text must split into the
 * same parts.
 */
import { expect, it } from 'vitest'
import { joinOrderAddress, splitOrderAddress, type AddressParts } from './order-address'

it.each<[string, AddressParts]>([
  [
    '长桥路1号，创意园「3楼」\t红色大门',
    { address: '长桥路1号，创意园', content: '3楼', additionText: '红色大门' },
  ],
  ['长桥路1号，创意园「3楼」', { address: '长桥路1号，创意园', content: '3楼' }],
  [
    '长桥路1号，创意园\t红色大门',
    { address: '长桥路1号，创意园', content: '', additionText: '红色大门' },
  ],
  ['长桥路1号，创意园', { address: '长桥路1号，创意园', content: '' }],
  ['「小满」手工粉面', { address: '「小满」手工粉面', content: '' }],
  ['长桥路1号，「小满」', { address: '长桥路1号，「小满」', content: '' }],
  ['长桥路1号，「小满」「3楼」', { address: '长桥路1号，「小满」', content: '3楼' }],
  ['长桥路1号，创意园「3楼「北」」', { address: '长桥路1号，创意园', content: '3楼「北」' }],
])('an order keeps its address as %j', (text, parts) => {
  expect(joinOrderAddress(parts)).toBe(text)
  // Without a tab the split gives `additionText: undefined`, which `toEqual` takes as equal to a
  // missing key.
  expect(splitOrderAddress(text)).toEqual(parts)
})
