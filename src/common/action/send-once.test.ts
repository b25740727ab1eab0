// @vitest-environment happy-dom
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { getGuestCommonGettime } from '@/api/api-list'
import { SignedOut, StepEnded, type ApiReply } from '@/api/service'
import { modals, notice } from '@/platform/dialog/dialog'
import { goto, goto1 } from '../fun'
import { sendOnce } from './send-once'

// The rest of the module stays real. Only the request by which `needLine` looks for a server
// without a line is replaced, so that a test decides whether one answers.
vi.mock('@/api/api-list', async load => ({
  ...(await load<object>()),
  getGuestCommonGettime: vi.fn(),
}))

setActivePinia(createPinia())

const reply = (status: number, data?: unknown): ApiReply => ({ status, msg: '', data })
/**
 * `sendOnce` takes a `StepEnded` for a lost reply, and passes on any other error as it is.
 */
const lost = () => Promise.reject(new StepEnded())
const open = vi.fn()
const forget = vi.fn()
/**
 * Each call of `create` reads it anew, so a test can change what is entered between two requests.
 * It isn't reset between tests.
 */
let value = ''

beforeEach(() => {
  // The notes of unanswered requests are kept here. One left over would turn the first question of
  // the next test into a warning.
  localStorage.clear()
  modals.value = []
  open.mockReset()
  forget.mockReset()
})

/** Sends a club, say, answers what is asked by the captions given, and tells what came of it. */
async function create(
  answer: () => Promise<ApiReply>,
  captions: string[] = ['是'],
  { name = 'club', look = '查看' } = {},
) {
  const send = vi.fn(answer)
  const outcome = sendOnce({
    entered: { name, value, forget },
    warning: { title: '上一个可能已创建', again: '仍要创建', look, open },
    question: ['创建吗？'],
    send,
    // A success without data passes, as `undefined` isn't null. `reply(1, null)` is the success
    // that names nothing.
    isComplete: data => data !== null,
  }).then(
    ({ status }) => status,
    failure => (failure as Error).constructor.name,
  )
  // The dialog opens only after some promises have settled, and `outcome` can't settle before it
  // is closed. Awaiting `outcome` first would hang.
  await flushPromises()
  const asked = modals.value[0]
  const titles = (asked.buttons ?? [{ text: '是' }]).map(({ text }) => text)
  // The plain question has no buttons of its own and is closed with `confirm`. The warning is
  // answered by index. A caption it doesn't have gives -1, which picks no button and so sends
  // nothing.
  asked.close({ index: titles.indexOf(captions[0]), confirm: !asked.buttons })
  return { outcome: await outcome, asked: asked.title ?? '', sent: send.mock.calls.length }
}

// Each fault leaves a note under "club". Cancelling or looking keeps it, a refusal writes the
// earlier one back, and a success removes it, so that the last call gets the plain question again.
it.each<[string, () => Promise<ApiReply>]>([
  ['no reply', lost],
  ['a gateway’s page', async () => ({}) as ApiReply],
  ['a success that names nothing', async () => reply(1, null)],
])('warns of what may have been created before it sends again, after %s', async (_, fault) => {
  expect(await create(fault)).toEqual({ outcome: 'StepEnded', asked: '提示', sent: 1 })
  expect(notice.value?.text).toContain('没有收到回复')
  const warned = { asked: '上一个可能已创建' }
  expect(await create(lost, ['取消'])).toMatchObject({ ...warned, sent: 0 })
  expect(await create(lost, ['查看'])).toMatchObject({ ...warned, sent: 0 })
  // Cancelling came first and has opened nothing.
  expect(open).toHaveBeenCalledExactlyOnceWith(goto)
  // A refusal may even come from the first one.
  expect(await create(async () => reply(0), ['仍要创建'])).toMatchObject({ outcome: 0, ...warned })
  expect(forget).not.toHaveBeenCalled()
  expect(await create(async () => reply(1), ['仍要创建'])).toMatchObject({ outcome: 1, ...warned })
  expect(forget).toHaveBeenCalledOnce()
  expect(await create(async () => reply(1))).toMatchObject({ asked: '提示' })
})

it('warns only of the form that was sent, until the customer says that it has arrived', async () => {
  await create(lost)
  // Notes are kept by name, so this form gets its plain question. Its success calls `forget` too,
  // hence the reset before the next step.
  expect(await create(async () => reply(1), ['是'], { name: 'another' })).toMatchObject({
    asked: '提示',
  })
  forget.mockReset()
  // Nothing has been entered since, so the digest in the note still matches. The form is forgotten
  // and closed as after a success.
  expect(await create(lost, ['已经成功'])).toMatchObject({ sent: 0 })
  expect(forget).toHaveBeenCalledOnce()
  // Whoever came back to the form could send it once more.
  expect(open).toHaveBeenCalledExactlyOnceWith(goto1)
  expect(await create(async () => reply(1))).toMatchObject({ asked: '提示', sent: 1 })
})

it.each([
  ['opens the outcome over', '查看', [[goto]]],
  ['stays with', '', []],
])('%s what was entered since a lost reply, once that has arrived', async (_, look, opened) => {
  value = '晚霞'
  await create(lost)
  // The digest in the note is that of the former text. Now that they differ, "已经成功" removes the
  // note but must not discard the new text.
  value = '朝霞'
  expect(await create(lost, ['已经成功'], { look })).toMatchObject({ sent: 0 })
  expect(forget).not.toHaveBeenCalled()
  expect(open.mock.calls).toEqual(opened)
  expect(await create(async () => reply(1))).toMatchObject({ asked: '提示' })
})

it('takes no fault of the app for a lost reply, and warns only if something was sent', async () => {
  const fault = () => {
    throw new TypeError()
  }
  // This throws before `send` has returned a promise, so no note is written. The plain question of
  // the next call proves it.
  expect(await create(fault)).toMatchObject({ outcome: 'TypeError' })
  // Here a promise was returned and the note written before it failed. The error is passed on, but
  // the note stays, and the next call warns.
  expect(await create(async () => fault())).toMatchObject({ outcome: 'TypeError', asked: '提示' })
  expect(await create(lost, ['取消'])).toMatchObject({ asked: '上一个可能已创建' })
})

it('sends nothing without a line, and doesn’t warn of it afterwards', async () => {
  const line = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  // It serves a single call. The request for the time fails as well, so the action ends before
  // `send` and before any note.
  vi.mocked(getGuestCommonGettime).mockImplementationOnce(lost)
  expect(await create(lost)).toMatchObject({ sent: 0 })
  expect(notice.value?.text).toContain('网络已断开')
  // A server on this very machine answers all the same.
  vi.mocked(getGuestCommonGettime).mockResolvedValueOnce(reply(1))
  expect(await create(async () => reply(1))).toMatchObject({ asked: '提示', sent: 1 })
  // No hook restores it, and the tests below would run without a line.
  line.mockRestore()
})

it('keeps what is entered where a former build has only noted when it was sent', async () => {
  // A bare number has no digest, so nothing can match it. "已经成功" then removes the note and leaves
  // the form alone, even after a refusal has written the note back as an object.
  localStorage.setItem('tovira.unansweredRequests', '{"club":1700000000}')
  expect(await create(async () => reply(0), ['仍要创建'])).toMatchObject({ outcome: 0 })
  expect(await create(lost, ['已经成功'])).toMatchObject({ asked: '上一个可能已创建', sent: 0 })
  expect(forget).not.toHaveBeenCalled()
  expect(await create(async () => reply(1))).toMatchObject({ asked: '提示' })
})

it('knows that nothing was sent without a login, or without what was to be prepared', async () => {
  // `SignedOut` puts back the earlier note. There was none, so the new one is removed.
  await create(() => Promise.reject(new SignedOut()))
  // `prepare` fails before `send` is called, and the note is written only after that call.
  await expect(
    sendOnce({ key: 'club', warning: { title: '', again: '', open }, prepare: lost, send: lost }),
  ).rejects.toThrow()
  expect(await create(async () => reply(1))).toMatchObject({ asked: '提示' })
})
