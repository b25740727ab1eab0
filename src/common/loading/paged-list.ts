import { getCurrentScope, onScopeDispose, reactive } from 'vue'
import type { ApiReply } from '@/api/service'
import { firstIn } from '../rate'
import { onShortPage, readPage, type Page, type RowOf } from './page'

export interface ListOptions<Row> {
  /** How many rows a full page has, whatever the server says. */
  size?: number
  ends?: (page: Page<Row>) => boolean
  /** How new rows join the old ones. */
  join?: (rows: Row[], more: Row[]) => Row[]
  /** A page that the server refuses has failed and can be asked for again, or ends the list. */
  refusal?: 'keep' | 'end'
  /** A restart leaves the old rows until the new first page is there. */
  keepRows?: boolean
  /** When reaching the bottom asks for a page: each time, once page 1 is there, or at most every 300 ms. */
  bottom?: 'each' | 'after-first' | 'throttled'
}

export interface PagedList<Reply extends ApiReply, Row = RowOf<Reply['data']>> {
  rows: Row[]
  /** The page to ask for next, -1 once everything is there. */
  page: number
  loading: boolean
  /** The last page that was asked for has not come. `more` asks for it again. */
  failed: boolean
  readonly ended: boolean
  /** The last page's whole reply, for what stands beside the rows, such as a summary. */
  reply?: Reply
  more: () => Promise<void>
  /** The customer has scrolled to the end of the rows. */
  atBottom: () => unknown
  /** Back to the first page, without asking for it yet. */
  reset: () => void
  restart: () => Promise<void>
}

/**
 * A list that the server gives page by page: one request at a time, and nothing of a list that was
 * restarted meanwhile gets into the new one.
 */
export function usePagedList<Reply extends ApiReply>(
  ask: (page: number) => Promise<Reply | undefined>,
  {
    size,
    ends = onShortPage,
    join = (rows, more) => [...rows, ...more],
    refusal = 'keep',
    keepRows = false,
    bottom = 'each',
  }: ListOptions<RowOf<Reply['data']>> = {},
) {
  let run = 0
  if (getCurrentScope()) onScopeDispose(() => run++)

  const bottoms = {
    each: more,
    'after-first': () => list.page > 1 && more(),
    throttled: firstIn(300, more),
  }

  const list = reactive({
    rows: [],
    page: 1,
    loading: false,
    failed: false,
    get ended() {
      return list.page === -1
    },
    more,
    atBottom: bottoms[bottom],
    reset,
    restart() {
      reset()
      return more()
    },
  }) as PagedList<Reply>

  async function more() {
    if (list.loading || list.ended) return
    const own = run
    const asked = list.page
    Object.assign(list, { loading: true, failed: false })
    try {
      const reply = await ask(asked)
      if (own === run) take(reply)
    } finally {
      if (own === run) Object.assign(list, { loading: false, failed: list.page === asked })
    }
  }

  function take(reply: Reply | undefined) {
    if (reply?.status !== 1) {
      if (refusal === 'end') list.page = -1
      return
    }
    const page = readPage<Reply['data']>(reply)
    list.reply = reply
    list.rows = join(list.page === 1 ? [] : list.rows, page.rows)
    list.page = ends({ ...page, size: size ?? page.size }) ? -1 : list.page + 1
  }

  function reset() {
    run++
    Object.assign(list, { page: 1, loading: false, failed: false })
    if (!keepRows) list.rows = []
  }

  return list
}
