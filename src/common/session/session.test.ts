/*
 * Runs the profile refresh, the login and the login question against a faked fetch, with quitting
 * and the login screen mocked. Several cases change the user while a reply is under way, since
 * getProfile must then drop what it receives. User, dialogs and storage are shared, so they are
 * reset or set anew between tests.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { StepEnded } from '@/api/service'
import { quit } from '@/platform/device/app'
import { modals, notice } from '@/platform/dialog/dialog'
import { clearData, getData } from '@/platform/storage'
import { goLogin } from './login'
import { changeProfile, getProfile, loginApp, setUser, userIsLogin } from '.'

vi.mock('@/platform/device/app', () => ({ quit: vi.fn() }))
vi.mock('./login')

const customer = { uid: 7, token: 'old', login: true }
const signOut = () => setUser({ uid: 0, token: '', login: false })

const profile = { status: 1, data: { nick_name: '小林' } }
const renewal = { status: 1, data: { nick_name: '小林', isr_token: 1 } }
const renewed = { status: 1, data: { token: 'new' } }

afterEach(() => {
  vi.restoreAllMocks()
  // The cases compare exact call counts, so a quit from one must not carry over to the next.
  vi.mocked(quit).mockClear()
  modals.value = []
  clearData()
})

it.each([
  ['a new name', [profile], '', { ...customer, nick_name: '小林' }, 0],
  ['a new token', [renewal, renewed], '', { token: 'new', login: true }, 1],
  ['no new token', [renewal, { status: 0 }], '', customer, 0],
  ['a yes without a token', [renewal, { status: 1, data: {} }], '', customer, 0],
  ['a name after signing out', [profile], 'getMyProfile', { uid: 0, login: false }, 0],
  ['a token after signing out', [renewal, renewed], 'rtoken', { token: '', login: false }, 0],
])('the profile brings %s', async (_, replies, signsOutDuring, user, quits) => {
  // Replies leave from the front in the order of the requests: the profile first, then the token.
  const waiting = [...replies]
  vi.spyOn(globalThis, 'fetch').mockImplementation(async url => {
    // Signing out before the reply arrives changes the stored token from 'old' to '', by which
    // getProfile and renewToken notice that the person has changed.
    if (signsOutDuring && String(url).endsWith(signsOutDuring)) signOut()
    return Response.json(waiting.shift())
  })
  setUser(customer)
  await getProfile()
  expect(getData('userInfo')).toMatchObject(user)
  expect(quit).toHaveBeenCalledTimes(quits)
  // The mark is set before the token is requested, so a renewal that fails has to take it back.
  if (!quits) expect(getData('changeToken')).toBe('')
})

it('signs nobody in on a yes without a token', async () => {
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({ status: 1, data: {} }))
  expect(await loginApp({ json: '{}' })).toBeUndefined()
  expect(getData('userInfo').login).toBeUndefined()
  expect(notice.value?.text).toBe('登录失败，请重试')
})

it('lets a customer pass, turns back who declines, and ends the step of who logs in', async () => {
  expect(await userIsLogin({ ask: false })).toBe(false)
  // Not awaited yet, because the promise settles once the dialog below is closed.
  const declined = userIsLogin()
  modals.value[0].close({ cancel: true })
  expect(await declined).toBe(false)

  // The first question has settled and cleared the shared promise, so this call opens a new one.
  const agreed = userIsLogin({ loginType: 'goBack' })
  modals.value[0].close({ confirm: true })
  await expect(agreed).rejects.toBeInstanceOf(StepEnded)
  expect(goLogin).toHaveBeenCalledExactlyOnceWith({ type: 'goBack' })

  setUser(customer)
  expect(await userIsLogin()).toBe(true)
})

it('keeps a name that the customer saves while the profile is on its way', async () => {
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    // Saving during the request raises timesSaved above the count that getProfile noted, so the
    // older name in the reply is ignored.
    changeProfile({ nick_name: '小夏' })
    return Response.json(profile)
  })
  setUser(customer)
  expect(await getProfile()).toMatchObject({ nick_name: '小夏' })
  expect(getData('userInfo')).toEqual({ ...customer, nick_name: '小夏' })
})
