/*
 * Checks that times follow the offset in the caller's cookie, both for plain requests and for a
 * chat connection, where the cookie comes only once, with the opening request.
 */
import { once } from 'node:events'
import { expect, it, onTestFinished } from 'vitest'
import { WebSocket } from 'ws'
import { callOperator } from './caller'
import { credentialsOf } from './chat/records'
import { pastOrders } from './orders/past'
import { command } from './protocol/control'
import { startDemo } from './start'

it('tells each visitor the time at their place, whoever else is asking', async () => {
  const { ask, operator } = callOperator()
  command(operator, { clock: '2030-05-01T04:00:00Z' })
  const present = async (cookie?: string) => {
    const { data } = await ask('/seckill/processing', {}, { cookie })
    const { date, hour } = data.hours[0]
    return `${date} ${hour}`
  }
  // `map` starts all three requests before the first is awaited, so their offsets must not mix. At
  // 04:00 UTC it is 12:00, 18:00 the day before, and 09:30, which falls into the slot from 08:00.
  const [shanghai, honolulu, delhi] = ['offset=-480', 'offset=600', 'offset=-330'].map(present)
  expect(await shanghai).toBe('2030-05-01 12:00')
  expect(await honolulu).toBe('2030-04-30 18:00')
  expect(await delhi).toBe('2030-05-01 08:00')
  // Without a cookie the process's own zone counts, so this expects the tests to run at UTC+8.
  expect(await present(), "the machine's own time").toBe('2030-05-01 12:00')
})

it('goes by the clock of whoever opens the chat, too', async () => {
  const { operator, url, close } = await startDemo()
  onTestFinished(close)
  const headers = { cookie: 'operator=city; offset=600' }
  const line = new WebSocket(`${url.replace('http', 'ws')}/chat`, { headers })
  await once(line, 'open')
  for (const frame of [credentialsOf(operator, 20_001), { type: 'group_list' }]) {
    line.send(JSON.stringify(frame))
    await once(line, 'message')
  }
  const lunch = pastOrders(operator).find(({ id }) => id === 870_001)!
  // Noon at an offset of 600 minutes is 22:00 UTC; at UTC+8 it would be 4:00.
  expect(new Date(lunch.created_at * 1000).getUTCHours()).toBe(22)
})
