/*
 * Runs `getProfile` on a signed-in customer while a stubbed `fetch` hands out prepared replies in
 * order. Each row then checks the stored record and how often the app was quit. `quit` is mocked
 * so that it can be counted, and storage is cleared after each row.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { quit } from '@/platform/device/app'
import { clearData, getData } from '@/platform/storage'
import { getProfile, setUser } from './session'

vi.mock('@/platform/device/app', () => ({ quit: vi.fn() }))

const customer = { uid: 7, token: 'old', login: true }
const signOut = () => setUser({ uid: 0, token: '', login: false })

const profile = { status: 1, data: { nick_name: '小林' } }
const renewal = { status: 1, data: { nick_name: '小林', isr_token: 1 } }
const renewed = { status: 1, data: { token: 'new' } }

afterEach(() => {
  vi.restoreAllMocks()
  vi.mocked(quit).mockClear()
  clearData()
})

it.each([
  ['a new name', [profile], '', { ...customer, nick_name: '小林' }, 0],
  ['a new token', [renewal, renewed], '', { token: 'new', login: true }, 1],
  ['no new token', [renewal, { status: 0 }], '', customer, 0],
  ['a name after signing out', [profile], 'getMyProfile', { uid: 0, login: false }, 0],
  ['a token after signing out', [renewal, renewed], 'rtoken', { token: '', login: false }, 0],
])('the profile brings %s', async (_, replies, signsOutDuring, user, quits) => {
  const waiting = [...replies]
  vi.spyOn(globalThis, 'fetch').mockImplementation(async url => {
    // Signs out before the reply arrives, when `getProfile` has already noted the token `old`. A
    // profile reply is then dropped, as the stored token differs.
    if (signsOutDuring && String(url).endsWith(signsOutDuring)) signOut()
    return Response.json(waiting.shift())
  })
  setUser(customer)
  await getProfile()
  expect(getData('userInfo')).toMatchObject(user)
  expect(quit).toHaveBeenCalledTimes(quits)
  // A refused renewal must take back the mark it set before asking.
  if (!quits) expect(getData('changeToken')).toBe('')
})
