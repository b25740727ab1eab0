import { expect, it } from 'vitest'
import { callOperator } from './caller'
import { command } from './protocol/control'

it('tells each visitor the time at their place, whoever else is asking', async () => {
  const { ask, operator } = callOperator()
  command(operator, { clock: '2030-05-01T04:00:00Z' })
  const present = async (cookie?: string) => {
    const { data } = await ask('/seckill/processing', {}, { cookie })
    const { date, hour } = data.hours[0]
    return `${date} ${hour}`
  }
  const [shanghai, honolulu, delhi] = ['offset=-480', 'offset=600', 'offset=-330'].map(present)
  expect(await shanghai).toBe('2030-05-01 12:00')
  expect(await honolulu).toBe('2030-04-30 18:00')
  expect(await delhi).toBe('2030-05-01 08:00')
  expect(await present(), "the machine's own time").toBe('2030-05-01 12:00')
})
