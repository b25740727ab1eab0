/*
 * Drives `usePagedList` with replies that each test controls: when a list ends, what happens to
 * failed, late and overlapping requests, and how rows already shown are renewed. Where order
 * matters, `ask` returns promises whose resolvers are collected in `answers`, so a test decides
 * which request is answered first. Rows are mostly plain numbers, which makes it visible what page
 * and what request they came from.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import { rows } from '@/api/reading'
import type { ApiReply } from '@/api/service'
import { readable } from '@/platform/shape'
import { onEmptyPage, readPage } from './page'
import { usePagedList } from './paged-list'

/**
 * With `per` at 2, `page(1, 2)` is full and `page(3)` is short.
 */
const page = (...rows: number[]): ApiReply<unknown> => ({ status: 1, msg: '', data: rows, per: 2 })

// The size may come as a text: `'10'` is read as the number 10.
it.each([
  ['data', { data: [1], per: 10 }],
  ['data.data', { data: { data: [1], per_page: '10' } }],
  ['data.list.data', { data: { list: { data: [1], per: 10 } } }],
])('finds the rows in %s', (_, reply) => {
  expect(readPage<unknown>({ status: 1, msg: '', ...reply })).toEqual({ rows: [1], size: 10 })
})

// In the second case the reply's own `per` of 1 would make the last page full, but the fixed size
// of 2 makes it short. Without any size, 1 is assumed, so only an empty page ends the list.
it.each([
  ['a short page', {}, [page(1, 2), page(3)]],
  ['a page below a fixed size', { size: 2 }, [page(1, 2), { ...page(3), per: 1 }]],
  ['an empty page', { ends: onEmptyPage }, [page(1, 2), page(3), page()]],
  ['an empty page, without a size', {}, [page(1, 2, 3), page()].map(({ per: _, ...rest }) => rest)],
])('ends on %s', async (_, options, replies) => {
  const ask = vi.fn(async (page: number) => replies[page - 1])
  const list = usePagedList(ask, options)
  // Five turns are more than any case has replies, so this also shows that an ended list asks
  // nothing more.
  for (let turn = 0; turn < 5; turn++) await list.more()
  expect(list).toMatchObject({ rows: [1, 2, 3], ended: true, loading: false })
  expect(ask).toHaveBeenCalledTimes(replies.length)
})

// Two rows were sent and null is left out. The page counts as full by the 2 sent, not by the 1
// kept, or the list would end too early.
it('goes on after a page of which a row was left out', async () => {
  const list = usePagedList(async number => ({
    ...page(),
    data: number === 1 ? (readable([{ id: 1 }, null], rows) as unknown[]) : [],
  }))
  await list.more()
  expect(list).toMatchObject({ rows: [{ id: 1 }], ended: false })
})

it('asks for one page at a time', async () => {
  const ask = vi.fn(async () => page(1, 2))
  const list = usePagedList(ask)
  await Promise.all([list.more(), list.more()])
  expect(ask).toHaveBeenCalledExactlyOnceWith(1)
  expect(list.rows).toEqual([1, 2])
})

// `old` resolves before its request has been answered, because the restart releases it. Its rows 1
// and 2 then arrive late and are dropped.
it('neither waits for a page from before a restart nor takes it', async () => {
  const answers: ((reply: ApiReply<unknown>) => void)[] = []
  const list = usePagedList(() => new Promise<ApiReply>(resolve => answers.push(resolve)))
  const old = list.more()
  const fresh = list.restart()
  await old
  answers[0](page(1, 2))
  answers[1](page(3, 4))
  await fresh
  expect(list).toMatchObject({ rows: [3, 4], page: 2, loading: false })
})

// The stopped scope stands for a closed screen.
it('asks nothing once its screen has closed', async () => {
  const ask = vi.fn(async () => page(1, 2))
  const screen = effectScope()
  const list = screen.run(() => usePagedList(ask))!
  screen.stop()
  await list.restart()
  expect(ask).not.toHaveBeenCalled()
})

// A page can fail in two ways: a rejection reaches the caller, while a reply with status 0
// resolves quietly. Both set `failed` and keep the place in the list, so the next call asks for
// the same page.
it('can be asked again for a page that failed', async () => {
  const ask = vi.fn(async () => page(1, 2))
  ask.mockRejectedValueOnce(new Error('offline'))
  ask.mockResolvedValueOnce({ status: 0, msg: '', data: undefined })
  const list = usePagedList(ask)
  await expect(list.more()).rejects.toThrow('offline')
  expect(list.failed).toBe(true)
  await list.more()
  expect(list).toMatchObject({ rows: [], ended: false, loading: false, failed: true })
  await list.more()
  expect(list).toMatchObject({ rows: [1, 2], failed: false })
})

// The third reply is refused, so its summary of 3 must not replace the 2.
it('keeps what stands beside the rows of the last page that came', async () => {
  const list = usePagedList(async n => ({ ...page(1, 2), status: n < 3 ? 1 : 0, summary: n }))
  for (let turn = 0; turn < 3; turn++) await list.more()
  expect(list.reply?.summary).toBe(2)
})

it.each([
  ['each', 3, 0],
  ['after-first', 0, 0],
  ['throttled', 1, 1],
] as const)(
  'with the bottom rule "%s", three bottoms in a row ask %d times, and %d more a little later',
  async (bottom, times, later) => {
    const ask = vi.fn(async () => page(1, 2))
    const list = usePagedList(ask, { bottom })
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    for (let turn = 0; turn < 3; turn++) {
      list.atBottom()
      // Lets each request finish before the next bottom. Otherwise the list, which asks for one
      // page at a time, would hide the difference between the rules.
      await vi.advanceTimersByTimeAsync(0)
    }
    expect(ask).toHaveBeenCalledTimes(times)
    await vi.advanceTimersByTimeAsync(600)
    expect(ask).toHaveBeenCalledTimes(times + later)

    await list.more()
    list.atBottom()
    // One more request is for `more` and one for the bottom after it. With `after-first` this is
    // the first bottom that counts, as a page has now loaded.
    expect(ask).toHaveBeenCalledTimes(times + later + 2)
  },
)

it('renews all pages shown at once, and keeps the old rows if one of them fails', async () => {
  let replies = [page(1, 2), page(3, 4), page(5)]
  const ask = vi.fn(async (n: number) => replies[n - 1])
  const list = usePagedList(ask)
  await list.more()
  await list.more()

  // The first page comes with new rows but the second fails, so not even the new first page may be
  // shown.
  replies = [page(0, 1), { status: 0, msg: '', data: undefined }]
  await list.renew()
  expect(list).toMatchObject({ rows: [1, 2, 3, 4], page: 3, loading: false })

  replies = [page(0, 1), page(2)]
  await list.renew()
  expect(list).toMatchObject({ rows: [0, 1, 2], ended: true, loading: false })

  replies = [page(0), page()]
  await list.renew()
  expect(list).toMatchObject({ rows: [0], ended: true })
})

// The rows lie as 1 and 2, 3 and 4, then 5. A change to row 5 renews its page 3 along with page 1.
// Once row 3 is gone, page 2 holds 4 and 5, so everything after it has shifted and the list is
// asked for again from page 1.
it.each([
  ['the pages of rows that have changed', { 5: 'new' }, [1, 3]],
  ['all pages once a row has left its own', { 3: undefined }, [1, 2, 1, 2, 3]],
])('renews only %s', async (_, changes: Record<number, string | undefined>, asked) => {
  let posts = [1, 2, 3, 4, 5].map(id => ({ id, state: 'old' }))
  const ask = vi.fn(async (n: number) => ({ ...page(), data: posts.slice(2 * n - 2, 2 * n) }))
  const list = usePagedList(ask)
  while (!list.ended) await list.more()

  const changed = ({ id }: { id: number }) => id in changes
  // A row whose change is `undefined` keeps its state here and is removed by the filter below.
  posts = posts
    .map(post => ({ ...post, state: changes[post.id] ?? post.state }))
    .filter(post => !changed(post) || changes[post.id])
  ask.mockClear()
  await list.renewRows(changed)
  expect(list.rows).toEqual(posts)
  expect(ask.mock.calls.map(([n]) => n)).toEqual(asked)
})

// The first renewal may already carry the old state, so the second can't make do with its answer.
it('renews a row that has changed during another renewal', async () => {
  let state = 'old'
  const list = usePagedList(async () => ({ ...page(), data: [{ id: 1, state }] }))
  await list.more()
  const before = list.renewRows(() => false)
  state = 'new'
  await Promise.all([before, list.renewRows(() => true)])
  expect(list.rows).toEqual([{ id: 1, state }])
})

it.each(['renew', 'renewRows'] as const)(
  '%s asks again for a first page that may be from before a change',
  async how => {
    const answers: ((reply: ApiReply<unknown>) => void)[] = []
    const list = usePagedList(() => new Promise<ApiReply>(resolve => answers.push(resolve)))
    list.more()
    const renewal = how === 'renew' ? list.renew() : list.renewRows(() => true)
    // Both answers are given without a pause, so the renewal must have sent its own request
    // already instead of waiting for the old page.
    answers[0](page(1))
    answers[1](page(2))
    await renewal
    expect(list.rows).toEqual([2])
  },
)

it.each(['more', 'renew'] as const)(
  'takes no row from before a change, though %s was on its way',
  async how => {
    let state = 'old'
    let arrive = () => {}
    const list = usePagedList(async n => {
      // The rows are made before the wait, so a held page 2 still brings the old state when it
      // arrives.
      const data = [2 * n - 1, 2 * n].map(id => ({ id, state }))
      if (n === 2 && state === 'old') await new Promise<void>(resolve => (arrive = resolve))
      return { ...page(), data }
    })
    await list.more()
    if (how === 'renew') {
      const second = list.more()
      arrive()
      await second
    }
    const slow = list[how]()
    // Lets the slow call get as far as its held page 2 before the state changes.
    await flushPromises()
    state = 'new'
    await list.renewRows(({ id }) => id === 3)
    arrive()
    await slow
    expect(list.rows.map(row => row.state)).toEqual(['new', 'new', 'new', 'new'])
  },
)

// The page that was wanted offline isn't forgotten: the renewal online brings rows 3 and 4 too,
// without another call to `more`.
it.each(['before', 'during'])('renews with the page that was wanted %s it', async when => {
  let isOnline = true
  const ask = async (n: number) => ({ ...page(2 * n - 1, 2 * n), status: isOnline ? 1 : 0 })
  const list = usePagedList(ask)
  await list.more()
  isOnline = false
  if (when === 'before') list.more()
  const lost = list.renew()
  if (when === 'during') list.more()
  await lost
  expect(list).toMatchObject({ rows: [1, 2], loading: false, failed: true })

  isOnline = true
  await list.renew()
  expect(list).toMatchObject({ rows: [1, 2, 3, 4], page: 3, loading: false, failed: false })
})

it('drops a renewal that a restart has overtaken', async () => {
  const answers: ((reply: ApiReply<unknown>) => void)[] = []
  const list = usePagedList(() => new Promise<ApiReply>(resolve => answers.push(resolve)))
  const first = list.more()
  answers[0](page(1, 2))
  await first
  const renewal = list.renew()
  const restart = list.restart()
  answers[1](page(1, 2))
  await renewal
  // The renewal's answer came after the restart, so it neither fills the emptied list nor ends its
  // loading.
  expect(list).toMatchObject({ rows: [], loading: true })
  answers[2](page(8, 9))
  await restart
  expect(list.rows).toEqual([8, 9])
})
