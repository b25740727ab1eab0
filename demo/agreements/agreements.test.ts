/*
 * Sends each rule text's own request to a demo operator in place of the real service, so path,
 * reply field and text are checked together.
 */
import { expect, it, vi } from 'vitest'
import { ask as send } from '@/api/service'
import { ruleTexts } from '@/modules/rules'
import { callOperator } from '../caller'

// Only `ask` is replaced; the module's other exports stay real.
vi.mock('@/api/service', async load => ({ ...(await load<object>()), ask: vi.fn() }))

it.each([...ruleTexts])('has the text that the app shows for "%s"', async (_, { ask, field }) => {
  const operator = callOperator()
  const me = await operator.signIn()
  vi.mocked(send).mockImplementation((path, fields) => operator.ask(path, fields, me))
  const { data } = await ask({ protocol_id: 2 })
  expect(data?.[field]).toMatch(/<(p|li)>.{9}/)
})
