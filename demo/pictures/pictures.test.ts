// @vitest-environment happy-dom
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { pictures } from '.'
import { all, fixed } from './fixed'

const drawn = async (path: string) => (await pictures.request(path)).text()

/**
 * `parseFromString` doesn't throw on bad XML but returns a document with a parsererror element. It
 * may be the root or lie deeper, so both are checked.
 */
const isWellFormed = (picture: string) => {
  const root = new DOMParser().parseFromString(picture, 'image/svg+xml').documentElement
  return root.localName === 'svg' && !root.querySelector('parsererror')
}

// The sources and icon sets are read outside the tests, so that this doesn't count towards a
// timeout.
const sources = ['src', 'demo'].flatMap(folder =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(file => /\.(ts|vue)$/.test(file) && !/\.test\.ts$/.test(file))
    .map(file => readFileSync(join(folder, file), 'utf8')),
)
const drawings = Object.entries(all).map(([name, draw]) => ({ name, picture: draw() }))

test('every fixed picture that the app and the operator name is drawn for its place', () => {
  // The lookahead leaves the extension out of the match, since `fixed` is asked without it. Only
  // paths written out whole are found, not ones put together from variables.
  const named = sources.join('\n').match(/\/fixed\/buyer\/[\w/-]+(?=\.\w)/g) ?? []
  // Without this, a pattern that stopped matching would leave an empty list and the next check
  // would pass on nothing.
  expect(named.length).toBeGreaterThan(10)
  // Comparing with an empty list makes a failure print the paths that have no drawing.
  expect([...new Set(named)].filter(path => !fixed(path))).toEqual([])
})

test.each(drawings)('$name is well-formed and small', ({ picture }) => {
  expect(isWellFormed(picture)).toBe(true)
  expect(picture.length).toBeLessThanOrEqual(11_000)
})

test.each([
  ['goods', '/goods/beef-noodle-soup.png', '/goods/bubble-tea.png'],
  ['shops of one trade', '/shops/zhang-noodles.png', '/shops/li-noodles.png'],
  ['names that no table knows', '/goods/qwxz-1.png', '/goods/qwxz-2.png'],
])('%s look different, and the same in every size', async (_, one, other) => {
  const picture = await drawn(`${one}@!mini?v=1`)
  expect(isWellFormed(picture)).toBe(true)
  expect(await drawn(`${one}@!large`)).toBe(picture)
  // The drawing may depend on the name but not on the size or the query, which the line above
  // covers.
  expect(await drawn(other)).not.toBe(picture)
})

test('a title in the path is text, never markup', async () => {
  const picture = await drawn(`/banners/${encodeURIComponent('开业<script>大吉')}.png`)
  expect(picture).toContain('开业&lt;script&gt;大吉')
  expect(picture).not.toContain('<script')
})

test('a picture that the app already has is not sent again', async () => {
  const first = await pictures.request('/tags/fruit.png')
  // The tag comes from the first answer, so the test holds whatever form the tag takes.
  const headers = { 'if-none-match': first.headers.get('etag')! }
  expect((await pictures.request('/tags/fruit.png', { headers })).status).toBe(304)
})
