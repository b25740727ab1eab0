/*
 * Runs the installation of pages against a phone that exists only in memory. The plugin mocks read
 * and write one shared object, while `fetch` answers with a real zip, so the unpacking and the
 * path checks run unchanged. The tests then compare the files written with the folder being
 * served. That object is reset before each test, since installing changes it.
 */
import { strToU8, zipSync } from 'fflate'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { installPages } from './package'

const phone = vi.hoisted(() => ({
  files: {} as Record<string, string>,
  serves: '/data/pages-1',
  isPhone: true,
}))

vi.mock('@capacitor/core', () => ({
  Capacitor: {
    // Read at call time, so a test can turn the phone into a browser after the mocks are set up.
    isNativePlatform: () => phone.isPhone,
    convertFileSrc: (path: string) => 'local:' + path,
  },
  WebView: {
    getServerBasePath: async () => ({ path: phone.serves }),
    setServerBasePath: async ({ path }: { path: string }) => (phone.serves = path),
    persistServerBasePath: async () => {},
  },
}))
vi.mock('@capacitor/filesystem', () => ({
  Directory: {},
  Filesystem: {
    addListener: async () => ({ remove: async () => {} }),
    downloadFile: async ({ path }: { path: string }) => ({ path }),
    rmdir: async () => {},
    // Files arrive as base64, and decoding them here lets the tests compare plain text.
    writeFile: async ({ path, data }: { path: string; data: string }) =>
      (phone.files[path] = atob(data)),
    getUri: async ({ path }: { path: string }) => ({ uri: 'file:///data/' + path }),
  },
}))

const pack = (files: Record<string, string>) => {
  const contents = Object.entries(files).map(([path, text]) => [path, strToU8(text)])
  const zip = zipSync(Object.fromEntries(contents))
  // A response body can be read only once, so each call builds a new one. The address is ignored.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(new Uint8Array(zip)))
}

beforeEach(() => Object.assign(phone, { files: {}, serves: '/data/pages-1', isPhone: true }))
afterEach(() => vi.restoreAllMocks())

it('unpacks new pages beside the present ones, and serves them once it is told to', async () => {
  pack({ 'index.html': '<p>new</p>', 'assets/app.js': 'run()' })
  const start = await installPages('https://operator/app.wgt')
  expect(phone.files).toEqual({
    'pages-2/index.html': '<p>new</p>',
    'pages-2/assets/app.js': 'run()',
  })
  // `pages-1` is in use, so the files went to `pages-2`, and nothing switches before `start` is
  // called.
  expect(phone.serves).toBe('/data/pages-1')
  start?.()
  expect(phone.serves).toBe('/data/pages-2')
})

// The first package does have an `index.html`, so only its `..` segment can cause the refusal.
it.each([
  ['a way out of its folder', { 'index.html': '', '../../shared_prefs/app.xml': '' }],
  ['no first page', { 'readme.txt': '' }],
])('refuses a package with %s', async (_, files) => {
  pack(files)
  await expect(installPages('https://operator/app.wgt')).rejects.toThrow()
  // Both checks come before the first write, so a refused package leaves no files behind.
  expect(phone.files).toEqual({})
})

it('reloads a browser once for each package, not for ever', async () => {
  phone.isPhone = false
  expect(await installPages('https://operator/2.wgt')).toBeDefined()
  // The session remembers the last address: the same one again gives undefined, a different one
  // gives a new restart function.
  expect(await installPages('https://operator/2.wgt')).toBeUndefined()
  expect(await installPages('https://operator/3.wgt')).toBeDefined()
})
