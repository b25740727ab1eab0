/*
 * Checks which state a record from `useRecord` is in after each kind of reply, and which replies
 * may still change it. Each test wraps its own fake `ask`, so no server is needed. Where closing
 * matters, an effect scope plays the screen, and stopping it closes the screen.
 */
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { StepEnded, type ApiReply } from '@/api/service'
import { useRecord } from './record'

const yes = <T>(data: T): ApiReply<T> => ({ status: 1, msg: '', data })
const names = { read: (shops: { name: string }[]) => shops.map(({ name }) => name) }

// The first two faults end as `StepEnded`, while the null entry makes `read` throw a TypeError, so
// the test expects just any error.
it.each<[string, () => Promise<ApiReply<never>>]>([
  ['no line', () => Promise.reject(new StepEnded())],
  ['a refusal', async () => ({ status: 0, msg: '', data: [] as never })],
  ['data that can’t be read', async () => yes([null] as never)],
])('fails with %s, asks the same again, and keeps what it has got then', async (_, fault) => {
  const ask = vi.fn(async (name: string) => yes([{ name }]))
  const shops = useRecord(ask, names)

  ask.mockImplementationOnce(fault)
  await expect(shops.load('面馆')).rejects.toThrow()
  expect(shops).toMatchObject({ state: 'failed', asking: false })

  // Not awaited yet, because the state must leave "failed" at once, before the reply.
  const retry = shops.retry()
  expect(shops.state).toBe('loading')
  await retry
  ask.mockImplementationOnce(fault)
  await expect(shops.load('粥铺')).rejects.toThrow()
  expect(shops).toMatchObject({ state: 'there', value: ['面馆'] })
})

it('asks only the last of the searches that come together, and shows no other one’s answer', async () => {
  const ask = vi.fn(async (name: string) => (name === '粥铺' ? undefined : yes(name)))
  const onLoad = vi.fn()
  const found = useRecord(ask, { keeps: false, wait: 1, onLoad })
  // The first load rejects after its pause, before it has called `ask`, hence `allSettled`.
  await Promise.allSettled([found.load('面'), found.load('面馆')])
  expect(ask).toHaveBeenCalledExactlyOnceWith('面馆')

  await expect(found.load('粥铺')).rejects.toThrow(StepEnded)
  expect(found).toMatchObject({ state: 'failed', value: undefined })
  expect(onLoad).toHaveBeenCalledExactlyOnceWith('面馆', ['面馆'])
})

// Zero is a value: emptiness is not the same as being falsy.
it.each([
  [null, 'empty'],
  [[], 'empty'],
  [0, 'there'],
])('takes %j for %s', async (data, state) => {
  const record = useRecord(async () => yes(data))
  await record.load()
  expect(record.state).toBe(state)
})

it.each(['a newer load', 'a reset', 'the end of its screen'])(
  'drops a reply after %s',
  async end => {
    const answers: ((reply: ApiReply<string>) => void)[] = []
    const screen = effectScope()
    const record = screen.run(() =>
      useRecord(() => new Promise<ApiReply<string>>(answer => answers.push(answer))),
    )!
    const late = record.load()
    if (end === 'a newer load') record.load()
    else if (end === 'a reset') record.reset()
    else screen.stop()

    // The question goes out before `load` returns, so its resolver is already here. A newer load's
    // own answer never comes, which leaves the state at "loading".
    answers[0](yes('late'))
    await expect(late).rejects.toThrow(StepEnded)
    expect(record).toMatchObject({ state: 'loading', value: undefined })
  },
)

it('asks nothing once its screen has closed', async () => {
  const ask = vi.fn(async () => yes('late'))
  const screen = effectScope()
  const record = screen.run(() => useRecord(ask))!
  screen.stop()
  await expect(record.load()).rejects.toThrow(StepEnded)
  expect(ask).not.toHaveBeenCalled()
})
