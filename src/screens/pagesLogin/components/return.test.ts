import { expect, it, vi } from 'vitest'
import { hidePerson, keepRecordsOf } from '@/common/session/personal'
import { useStore } from '@/store'
import { useReturn } from './return'

const steps = vi.hoisted(() => ({ query: {}, taken: '' }))

vi.mock('@/common/screen', () => ({
  useQuery: () => steps.query,
  useLeave: () => (count: number) => (steps.taken = `back ${count}`),
  useWays: () => ({ rgoto: (url: string) => (steps.taken = url) }),
}))
vi.mock('@/common/fun', async original => ({
  ...(await original<object>()),
  rgoto: (url: string) => (steps.taken = url),
}))

it.each<[string, object, number, string, boolean?]>([
  ['asked for by a screen', {}, 1, 'back 1'],
  ['that had run out', { api_status: '-1' }, 1, '/pages/index/index'],
  ['that had run out under a screen that waits', { api_status: '-1', type: 'goBack' }, 1, 'back 1'],
  ['of somebody else', {}, 2, '/pages/index/index'],
  ['of somebody else, after the former customer has signed out', {}, 2, 'back 1', true],
])('a login %s', (_, query, signedIn, way, hasSignedOut = false) => {
  Object.assign(steps, { query, taken: '' })
  keepRecordsOf(1)
  if (hasSignedOut) hidePerson()
  const nextStep = useReturn()
  keepRecordsOf(signedIn)
  nextStep()
  expect(steps.taken).toBe(way)
})

it('a login that has led to another zone ends at the home', () => {
  keepRecordsOf('')
  Object.assign(steps, { query: {} })
  const nextStep = useReturn()
  useStore().setZoneID(2)
  nextStep()
  expect(steps.taken).toBe('/pages/index/index')
})
