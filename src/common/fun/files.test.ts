// @vitest-environment happy-dom
import { afterAll, expect, test, vi } from 'vitest'
import { downloadFile, saveWebImage } from './files'

// Takes the place of the network: one address rejects, one answers 404 with a body, and the others
// succeed, including the blob URL that saving reads back.
vi.stubGlobal('fetch', async (url: string) => {
  if (url === 'unreachable') throw new TypeError('no network')
  const headers = { 'content-type': 'image/png' }
  return new Response('png', { status: url === 'missing' ? 404 : 200, headers })
})
afterAll(() => vi.unstubAllGlobals())

const download = (url: string) => new Promise(resolve => downloadFile(url, resolve))
const save = (url: string) => new Promise(resolve => saveWebImage(url, resolve))

test('a download says how it ended', async () => {
  const filePath = expect.stringMatching(/^blob:/)
  expect(await download('there')).toEqual({ status: 1, filePath })
  // The blob URL is made before the status is looked at, so even a 404 has a `filePath`.
  expect(await download('missing')).toEqual({ status: 0, filePath })
  const msg = expect.stringContaining('no network')
  expect(await download('unreachable')).toEqual({ status: 0, msg })
})

test('a saved picture outlives the page', async () => {
  // Outside a native platform, the picture is kept as a data URL.
  const filePath = 'data:image/png;base64,' + btoa('png')
  expect(await save('there')).toEqual({ status: 1, filePath })
  for (const url of ['missing', 'unreachable']) {
    // Saving replaces the download's own message, so both failures read alike.
    expect(await save(url)).toEqual({ status: 0, msg: 'downloadFile失败,url:' + url })
  }
})
