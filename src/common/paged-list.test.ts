/*
 * Checks how a paged list finds its rows, decides that it has ended, and copes with overlapping,
 * outdated and failed requests. The replies are scripted, so the number and order of requests can
 * be checked as well as the rows.
 */
import { expect, it, vi } from 'vitest'
import type { ApiReply } from '@/api/service'
import { onEmptyPage, readPage, usePagedList } from './paged-list'

/**
 * The page size is 2, so a page with one row is short.
 */
const page = (...rows: number[]): ApiReply<unknown> => ({ status: 1, msg: '', data: rows, per: 2 })

it.each([
  ['data', { data: [1], per: 10 }],
  ['data.data', { data: { data: [1], per_page: '10' } }],
  ['data.list.data', { data: { list: { data: [1], per: 10 } } }],
])('finds the rows in %s', (_, reply) => {
  expect(readPage({ status: 1, msg: '', ...reply })).toEqual({ rows: [1], size: 10 })
})

// By default the short second page ends the list. With `onEmptyPage`, or when no size is given, it
// takes a page without rows.
it.each([
  ['a short page', {}, [page(1, 2), page(3)]],
  ['an empty page', { ends: onEmptyPage }, [page(1, 2), page(3), page()]],
  ['an empty page, without a size', {}, [page(1, 2, 3), page()].map(({ per: _, ...rest }) => rest)],
])('ends on %s', async (_, options, replies) => {
  const ask = vi.fn(async (page: number) => replies[page - 1])
  const list = usePagedList(ask, options)
  // Five turns are more than there are replies; the surplus ones must not send a request.
  for (let turn = 0; turn < 5; turn++) await list.more()
  expect(list).toMatchObject({ rows: [1, 2, 3], ended: true, loading: false })
  expect(ask).toHaveBeenCalledTimes(replies.length)
})

it('asks for one page at a time', async () => {
  const ask = vi.fn(async () => page(1, 2))
  const list = usePagedList(ask)
  await Promise.all([list.more(), list.more()])
  expect(ask).toHaveBeenCalledExactlyOnceWith(1)
  expect(list.rows).toEqual([1, 2])
})

it('takes nothing from before a restart', async () => {
  const answers: ((reply: ApiReply<unknown>) => void)[] = []
  const list = usePagedList(() => new Promise(resolve => answers.push(resolve)))
  const old = list.more()
  const fresh = list.restart()
  // The request made after the restart is answered first, so the older answer arrives late and
  // must not add its rows.
  answers[1](page(3, 4))
  await fresh
  answers[0](page(1, 2))
  await old
  expect(list).toMatchObject({ rows: [3, 4], page: 2, loading: false })
})

it('can be asked again for a page that failed', async () => {
  const ask = vi.fn(async () => page(1, 2))
  // The first call rejects, the second resolves with status 0, and later ones succeed. Neither
  // failure may end the list or leave it loading.
  ask.mockRejectedValueOnce(new Error('offline'))
  ask.mockResolvedValueOnce({ status: 0, msg: '', data: undefined })
  const list = usePagedList(ask)
  await expect(list.more()).rejects.toThrow('offline')
  await list.more()
  expect(list).toMatchObject({ rows: [], ended: false, loading: false })
  await list.more()
  expect(list.rows).toEqual([1, 2])
})
