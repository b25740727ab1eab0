/*
 * Checks which addresses get a host and a style and which stay untouched, with the operator's host
 * stored before each test and the storage cleared after it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { clearData, saveData } from '@/platform/storage'
import { systemService } from '@/settings'
import { handleOssImage } from './images'

const { fileHost, imageHost, bucketHost } = systemService
const operatorHost = 'https://pictures.operator.example'

beforeEach(() => saveData('ossHost', operatorHost))
afterEach(clearData)

// A path that already names a style keeps it, though `large` is asked for. Two hosts in a row
// shrink to `fileHost`. A blob address stays as it is even with our host inside, since it doesn't
// start with that host.
test.each([
  ['', ''],
  [undefined, ''],
  [5 as never, ''],
  ['/fixed/a.png', operatorHost + '/fixed/a.png@!png'],
  ['goods/a.gif', operatorHost + '/goods/a.gif@!gif'],
  ['goods/a.jpg', operatorHost + '/goods/a.jpg@!large'],
  ['x.jpg@!mini', operatorHost + '/x.jpg@!mini'],
  [bucketHost + '/a.jpg', bucketHost + '/a.jpg@!large'],
  [`${imageHost}/${fileHost}/a.jpg`, fileHost + '/a.jpg@!large'],
  [`${fileHost}/${fileHost}/a.jpg`, fileHost + '/a.jpg@!large'],
  ['https://elsewhere.example/a.jpg', 'https://elsewhere.example/a.jpg'],
  ['wxfile://tmp/a.jpg', 'wxfile://tmp/a.jpg'],
  [`blob:${fileHost}/7d3a`, `blob:${fileHost}/7d3a`],
  ['data:image/png;base64,AA==', 'data:image/png;base64,AA=='],
])('the large picture of %j', (path, address) => {
  expect(handleOssImage(path, 'large')).toBe(address)
})

test('the poster painter reads from the download host, where there is one', () => {
  // Without a stored `ossDownDomain`, a poster falls back to the operator's ordinary host.
  expect(handleOssImage('/a.jpg', 'mini', 'poster')).toBe(operatorHost + '/a.jpg@!mini')
  saveData('ossDownDomain', 'https://download.example')
  expect(handleOssImage('/a.jpg', 'mini', 'poster')).toBe('https://download.example/a.jpg@!mini')
})
