/*
 * Checks how a text is broken into lines and how a server's reply becomes an enterprise, with gaps
 * filled in.
 */
import { expect, it } from 'vitest'
import { linesOf, readEnterprise } from '.'

it.each([
  ['', ['暂无数据']],
  ['水电,木工\r\n泥瓦\n\n油漆', ['水电', '木工', '泥瓦', '', '油漆']],
  ['水电，木工', ['水电，木工']],
])('breaks %j into lines', (text, lines) => expect(linesOf(text)).toEqual(lines))

// Valid sizes run from 0 to 5, the indexes of `sizeArray`, so 6 reads as -1.
it.each([
  [{ size: '0' }, 0],
  [{ size: 5 }, 5],
  [{ size: '' }, -1],
  [{ size: null, name: null }, -1],
  [{ size: 6 }, -1],
  [null, -1],
])('reads %j as size %i', (sent, size) =>
  expect(readEnterprise(sent)).toMatchObject({ size, name: '', sub_industry_ids: '' }),
)
