import { expect, it } from 'vitest'
import { openApp, openScreen, type App } from './app'
import { customer } from './ordering'

const texts = async (app: App) => {
  await app.settled()
  return (await app.page.locator('#app').innerText()).replace(/\d+:\d+/g, '').split('\n')
}

it('home', async () => {
  const first = await openApp('')
  await first.sees('云澜老城')
  const usual = await texts(first)
  const paths = [...new Set(first.operator.received.map(({ path }) => path))]
  console.log(paths)
  const lost: Record<string, unknown> = {}
  for (const path of paths) {
    const app = await openApp('', { control: { force: { path, reply: { status: 0, msg: '忙' } } } })
    const now = await texts(app)
    const missing = usual.filter(t => !now.includes(t))
    const added = now.filter(t => !usual.includes(t))
    if (missing.length || added.length) lost[path] = { missing, added }
    await app.page.close()
  }
  expect(lost).toEqual({})
})
