// @vitest-environment happy-dom
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { watch } from 'vue'
import { StepEnded, type ApiReply } from '@/api/service'
import { screenKey } from '@/platform/stack/hooks'
import { back, depth, pressBack, push, start, top } from '@/platform/stack/stack'
import { changing, gone } from '.'
import { usePagedList, useRecord, upToDate } from '../loading'

// Otherwise the lists and records of earlier tests would stay mounted and go on reacting to
// changes of the same kind.
enableAutoUnmount(afterEach)

// Every screen renders nothing. The tests need the stack only for a top screen, and for going away
// and back.
start({
  load: async () => ({ render: () => null }),
  beforeRelaunch() {},
  firstScreen: () => '/pages/index/index',
})

/** Runs on the screen that is on top. */
function onScreen<T>(setup: () => T) {
  // Mounting runs `setup` at once, so the result is there on return. The screen is the one on top
  // at the time of the call, so the order of `push` and `onScreen` matters.
  let result!: T
  const context = { screen: top.value!, bottom: new Set(), pullDown: new Set(), scroll: new Set() }
  mount(
    { setup: () => void (result = setup()), render: () => null },
    { global: { provide: { [screenKey]: context } } },
  )
  return result
}

const yes = <T>(data: T): ApiReply<T> => ({ status: 1, msg: '', data })

/** The server's posts, and requests for them that are answered when the test says so. */
function server(count = 3) {
  const posts = Array.from({ length: count }, (_, at) => ({ id: at + 1, likes: 0 }))
  let isSlow = false
  let isOnline = true
  const waiting: (() => void)[] = []
  // The copy is made before the wait, so a slow reply shows the data as they were when it was
  // asked for. The tests of late replies rest on this. The line is checked at the start too, so
  // going offline doesn't stop a request that is already waiting.
  const answer = async <T>(data: T) => {
    if (!isOnline) throw new StepEnded()
    const reply = yes(structuredClone(data))
    if (isSlow) await new Promise<void>(resolve => waiting.push(resolve))
    return reply
  }
  // A page has two posts: of three, page 1 holds the ids 1 and 2, and page 2 holds 3. `post`
  // answers with the first post, whatever id the caller watches.
  return {
    posts,
    page: vi.fn((page: number) => answer(posts.slice(2 * page - 2, 2 * page))),
    post: vi.fn(() => answer(posts[0])),
    slowDown: () => (isSlow = true),
    setOnline: (is: boolean) => (isOnline = is),
    arrive: () => {
      // Requests made from now on are answered at once, including those that the arriving replies
      // set off.
      isSlow = false
      waiting.splice(0).forEach(go => go())
      return flushPromises()
    },
  }
}

/**
 * The count rises in a later microtask, once `changing` has been called. With `tells` false there
 * is no news, and the views have to read again.
 */
const like = (of: ReturnType<typeof server>, id = 1, tells = true) =>
  changing(
    { kind: 'campus', id },
    Promise.resolve().then(() => yes({ likes: ++of.posts[id - 1].likes })),
    ({ data }) => (tells ? data : undefined),
  )

it('brings the news of a change to every list and screen, without a request', async () => {
  const demo = server()
  const list = onScreen(() => usePagedList(demo.page, { of: 'campus', size: 2 }))
  const post = onScreen(() => useRecord(demo.post, { of: ({ id }) => ({ kind: 'campus', id }) }))
  await Promise.all([list.more(), post.load()])
  await like(demo)
  expect([list.rows[0].likes, list.rows[1].likes, post.value!.likes]).toEqual([1, 0, 1])
  // One request each, from the first load. The new count must have come from the reply to the
  // change.
  expect([demo.page.mock.calls.length, demo.post.mock.calls.length]).toEqual([1, 1])
})

it.each(['more', 'renew', 'renewRows'] as const)(
  'lets no reply from before a change take it back: %s',
  async how => {
    const demo = server()
    const list = onScreen(() => usePagedList(demo.page, { of: 'campus', size: 2 }))
    const post = onScreen(() => useRecord(demo.post, { of: { kind: 'campus', id: 1 } }))
    // For "more", the late reply is the first page itself. The other two renew a page that is
    // already there.
    if (how !== 'more') await list.more()
    demo.slowDown()
    // Both requests copy the count 0 and are held back. The like then raises it to 1, and the old
    // replies arrive last.
    const late = [post.load(), how === 'renewRows' ? list.renewRows(() => true) : list[how]()]
    await like(demo)
    await demo.arrive()
    await Promise.all(late)
    expect([list.rows[0].likes, post.value!.likes]).toEqual([1, 1])
  },
)

it.each([
  ['a reply without news', () => like],
  [
    'a lost reply',
    () => (of: ReturnType<typeof server>) => {
      // The server has counted the like although its reply fails, so the views can learn of it
      // only by reading.
      of.posts[0].likes++
      return changing({ kind: 'campus', id: 1 }, Promise.reject(new Error())).catch(() => {})
    },
  ],
])('reads again what %s has changed, and nothing else', async (_, changed) => {
  const demo = server()
  const list = onScreen(() => usePagedList(demo.page, { of: 'campus', size: 2 }))
  const [post, other] = [1, 2].map(id =>
    onScreen(() => useRecord(demo.post, { of: { kind: 'campus', id } })),
  )
  await Promise.all([list.more(), post.load(), other.load()])
  await changed()(demo, 1, false)
  await flushPromises()
  // `post` answers with the first post for both records. Had the other one been read again, it
  // would show 1 as well.
  expect([list.rows[0].likes, post.value!.likes, other.value!.likes]).toEqual([1, 1, 0])
})

it('shows a failed record as failed until a renewal that nobody has asked for has brought it', async () => {
  const demo = server()
  const post = onScreen(() => useRecord(demo.post))
  const states: string[] = []
  // A synchronous watcher notes every state, even one that is replaced within the same tick. A
  // brief loading state during the silent renewals would show up here.
  watch(
    () => post.state,
    state => states.push(state),
    { flush: 'sync' },
  )
  demo.setOnline(false)
  await expect(post.load()).rejects.toThrow(StepEnded)
  // Going away and back sets off a renewal each time. The first fails without a line and leaves
  // the state alone, the second brings the record.
  for (const isOnline of [false, true]) {
    demo.setOnline(isOnline)
    push('/pages/user/set')
    await flushPromises()
    back()
    await flushPromises()
  }
  expect(states).toEqual(['failed', 'there'])
})

it('finds a new record, also where the list shows the whole kind', async () => {
  const demo = server(1)
  const rows = onScreen(() => usePagedList(demo.page, { of: 'campus', size: 2 }))
  // The plain name says that the rows are records of this kind, the object that the list as a
  // whole depends on the kind. Both must find the new record.
  const whole = onScreen(() => usePagedList(demo.page, { of: { kind: 'campus' }, size: 2 }))
  await Promise.all([rows.more(), whole.more()])
  demo.posts.unshift({ id: 9, likes: 0 })
  // The change brings no news to lay over a row, so the new id can come only from another request.
  await changing({ kind: 'campus', id: '' }, Promise.resolve(yes(null)))
  await flushPromises()
  expect([rows, whole].map(list => list.rows[0].id)).toEqual([9, 9])

  // The operator may let a record through only later.
  for (const id of [10, 11]) {
    demo.posts.unshift({ id, likes: 0 })
    push('/pages/user/set')
    await flushPromises()
    back()
    await flushPromises()
    expect(rows.rows[0].id).toBe(id)
  }
})

it('lays the news of a record over no other, nor over what shows the whole kind', async () => {
  const demo = server()
  const all = onScreen(() => useRecord(() => demo.page(1), { of: { kind: 'campus' } }))
  await all.load()
  // The value is a list, over which `{ likes: 1 }` of a single record can't be laid. The 1
  // expected below comes from reading the list again.
  await like(demo)
  await changing({ kind: 'campus' }, Promise.resolve(), () => ({}))
  await flushPromises()
  expect(all.value).toEqual([
    { id: 1, likes: 1 },
    { id: 2, likes: 0 },
  ])
})

// Six posts make three pages: ids 1 and 2, 3 and 4, 5 and 6. Opening record 3 concerns page 2, and
// record 5, which moves by itself, is on page 3.
it('reads again on the way back what has been opened, once, and what moves by itself', async () => {
  const demo = server(6)
  const still = onScreen(() => usePagedList(demo.page, { of: 'campus', size: 2 }))
  const moving = onScreen(() =>
    usePagedList(demo.page, { of: 'campus', size: 2, moves: ({ id }) => id === 5 }),
  )
  for (const list of [still, moving]) for (const _ of [1, 2, 3]) await list.more()

  const wayBack = async (opens?: number) => {
    push('/pages/user/set')
    await flushPromises()
    if (opens) {
      // It is mounted after the push, so it belongs to the screen that is about to be left.
      const record = onScreen(() => useRecord(demo.post, { of: { kind: 'campus', id: opens } }))
      await record.load()
    }
    // Only the requests set off by the way back are counted.
    demo.page.mockClear()
    back()
    await flushPromises()
    return demo.page.mock.calls.map(([page]) => page).toSorted()
  }
  // Both lists read page 2 for the opened record, and the moving one reads page 3. The second time
  // nothing was opened, so page 2 is left out while page 3 is read again.
  expect(await wayBack(3)).toEqual([1, 1, 2, 2, 3])
  expect(await wayBack()).toEqual([1, 3])
})

describe('what could not be read after a lost reply', () => {
  const key = { kind: 'campus', id: 1 } as const

  /** A post whose like has arrived, although the line has gone since. */
  async function lost() {
    const demo = server()
    const views = onScreen(() => ({
      post: useRecord(demo.post, { of: key }),
      list: usePagedList(demo.page, { of: 'campus', size: 2 }),
      whole: usePagedList(demo.page, { of: { kind: 'campus' }, size: 2 }),
    }))
    await Promise.all([views.post.load(), views.list.more(), views.whole.more()])
    // The views have loaded by now. The line goes before the like fails, so the attempt to read
    // again fails as well and the views keep showing 0.
    demo.setOnline(false)
    demo.posts[0].likes++
    await changing(key, Promise.reject(new StepEnded())).catch(() => {})
    await flushPromises()
    // Forgets the first load and the attempts made so far, so that the tests count only what
    // follows.
    demo.post.mockClear()
    const likes = () => [
      views.post.value!.likes,
      views.list.rows[0].likes,
      views.whole.rows[0].likes,
    ]
    return { demo, likes }
  }

  // They must be in place before `lost` runs, as the pauses between the attempts start there.
  beforeEach(() => void vi.useFakeTimers())
  afterEach(() => void vi.useRealTimers())

  it('is read once there is an answer, after ever longer pauses', async () => {
    const { demo, likes } = await lost()
    await vi.advanceTimersByTimeAsync(3_600_000)
    // A steady pause of one minute would make about 60 requests in this hour, so fewer than 15
    // means that the pauses grow.
    expect(demo.post.mock.calls.length).toBeGreaterThan(5)
    expect(demo.post.mock.calls.length).toBeLessThan(15)
    expect(likes()).toEqual([0, 0, 0])

    demo.setOnline(true)
    // By now the pauses are long. The event has to bring the next attempt forward, into the three
    // seconds that follow.
    dispatchEvent(new Event('online'))
    await vi.advanceTimersByTimeAsync(3000)
    expect(likes()).toEqual([1, 1, 1])
    demo.post.mockClear()
    // Once the record has been read, the attempts must stop.
    await vi.advanceTimersByTimeAsync(3_600_000)
    expect(demo.post).not.toHaveBeenCalled()
  })

  it('is read when the customer comes back to it, and not before', async () => {
    const { demo, likes } = await lost()
    push('/pages/user/set')
    // While another screen covers the views, no attempt is made. No "online" event is sent below
    // either, so it is the return that reads.
    await vi.advanceTimersByTimeAsync(60_000)
    expect(demo.post).not.toHaveBeenCalled()
    demo.setOnline(true)
    back()
    await flushPromises()
    expect(likes()).toEqual([1, 1, 1])
  })

  it('is no ground for a decision', async () => {
    const { demo, likes } = await lost()
    // Nothing is open about record 2, so this resolves even without a line. Record 1 has to be
    // read first, which fails until the server answers.
    await upToDate({ kind: 'campus', id: 2 })
    await expect(upToDate(key)).rejects.toThrow(StepEnded)
    demo.setOnline(true)
    await upToDate(key)
    expect(likes()).toEqual([1, 1, 1])
  })
})

it('takes a record that is gone off each list, though none can be read', async () => {
  const demo = server()
  const lists = onScreen(() =>
    (['campus', { kind: 'campus' }] as const).map(of => usePagedList(demo.page, { of, size: 2 })),
  )
  // Every page must be there before the line goes, as no row can be fetched afterwards.
  for (const list of lists) while (!list.ended) await list.more()
  demo.setOnline(false)
  demo.posts.shift()
  await changing({ kind: 'campus', id: 1 }, Promise.resolve(yes(null)), gone)
  // The same change with a refusal. Status 0 must leave record 2 in its place.
  await changing({ kind: 'campus', id: 2 }, Promise.resolve({ ...yes(null), status: 0 }), gone)
  await flushPromises()
  expect(lists.map(({ rows }) => rows.map(({ id }) => id))).toEqual([
    [2, 3],
    [2, 3],
  ])
})

it('lets the customer leave what they have entered while it is on its way', () => {
  push('/pages/user/set')
  // Marks the screen as one with something entered, which going back might otherwise hold on to.
  top.value!.forms++
  const before = depth.value
  // This request never settles, so the change is still under way when the customer goes back.
  changing({ kind: 'campus', id: 1 }, new Promise(() => {}))
  pressBack()
  expect(depth.value).toBe(before - 1)
})
