import { expect, it, vi } from 'vitest'
import { saveData } from '@/platform/storage'
import { useReturn } from './return'

const steps = vi.hoisted(() => ({ query: {}, taken: '' }))

vi.mock('@/common/screen', () => ({
  useQuery: () => steps.query,
  useLeave: () => (count: number) => (steps.taken = `back ${count}`),
}))
vi.mock('@/common/fun', async original => ({
  ...(await original<object>()),
  rgoto: (url: string) => (steps.taken = url),
}))

it.each([
  ['asked for by a screen', {}, 1, 'back 1'],
  ['that had run out', { api_status: '-1' }, 1, '/pages/index/index'],
  ['that had run out under a screen that waits', { api_status: '-1', type: 'goBack' }, 1, 'back 1'],
  ['of somebody else', {}, 2, '/pages/index/index'],
])('a login %s', (_, query, signedIn, way) => {
  Object.assign(steps, { query, taken: '' })
  saveData('recordsOf', 1)
  const nextStep = useReturn()
  saveData('recordsOf', signedIn)
  nextStep()
  expect(steps.taken).toBe(way)
})
