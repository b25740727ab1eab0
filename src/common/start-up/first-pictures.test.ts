/*
 * Checks which picture addresses a single block at the top of a layout yields, and in which size,
 * by running each row of a table through `firstPictures`.
 */
import { expect, it } from 'vitest'
import { systemService } from '@/settings'
import type { BlockValue } from '@/store/types'
import { firstPictures } from './first-pictures'

/**
 * Five entries are more than the largest grid below shows, so a missing cut would be noticed.
 */
const list = ['a', 'b', 'c', 'd', 'e'].map(name => ({ image_url: `/${name}.jpg` }))

const picturesOf = (component: string, value: BlockValue) =>
  firstPictures({ components: [{ component, value }] }).map(address =>
    address.replace(systemService.ossHost + '/', ''),
  )

// The count is row times column, with defaults of 1 and 3: '2' × 2 gives four pictures, and goods
// without either give three.
it.each<[string, BlockValue, string[]]>([
  ['slide', { list }, ['a.jpg@!large']],
  ['slide', { list: [{ ...list[0], image_bg: '/sky.png' }] }, ['a.jpg@!large', 'sky.png@!png']],
  [
    'classify',
    { list, row: '2', column: 2 },
    ['a', 'b', 'c', 'd'].map(name => name + '.jpg@!mini'),
  ],
  ['goods', { list, type: 2 }, ['a', 'b', 'c'].map(name => name + '.jpg@!large')],
  ['goods', { list, type: 6, column: 1 }, ['a.jpg@!mini']],
  ['shop', { list, type: 2, column: 1 }, ['a.jpg@!large']],
  ['shop', { list, show: 0 }, []],
  ['notice', { list: [{ content: '放假' }] }, []],
  ['search', {}, []],
])('a first %s of %j shows %j', (component, value, pictures) => {
  expect(picturesOf(component, value)).toEqual(pictures)
})
