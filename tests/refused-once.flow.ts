import { expect, it } from 'vitest'
import { openApp } from './app'
import { openFailing } from './missing'

it('has a whole home although each request was refused once', async () => {
  const refused = { reply: { status: 0, msg: '忙' } }
  const app = await openFailing(control => openApp('', { control }), refused)
  expect(await app.missing()).toEqual([])
  await app.noDialog()
})
