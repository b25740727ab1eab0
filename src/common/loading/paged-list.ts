import { hasInjectionContext, reactive } from 'vue'
import { unasked, type ApiReply } from '@/api/service'
import type { Code } from '@/store/types'
import { concerns, reading, withNews, type RecordKey } from '../changes'
import { firstAndLastIn } from '../rate'
import { onBack, useEvent } from '../screen'
import { same } from '../values'
import { useCatchUp } from './catch-up'
import { useLatest } from './latest'
import { onShortPage, readPage, type Page, type RowOf } from './page'

export interface ListOptions<Row> {
  /** The number of rows in a full page. It overrides the size that the server reports. */
  size?: number
  ends?: (page: Page<Row>) => boolean
  /** Merges a new page into the rows loaded so far. By default the page is appended. */
  join?: (rows: Row[], more: Row[]) => Row[]
  /** Keeps the old rows on a restart until the new first page has arrived. */
  keepRows?: boolean
  /** When reaching the bottom loads a page: always, only after page 1, or at most every 300 ms. */
  bottom?: 'each' | 'after-first' | 'throttled'
  /**
   * What the rows are. They then stay fresh: each follows the changes of its record, wherever they were made,
   * and a new one is found. What the list itself depends on is named by a key, and renews it whole, as does
   * each way back to it.
   */
  of?: RecordKey['kind'] | RecordKey
  /** Rows that also change by themselves are read again on the way back. */
  moves?: (row: Row) => boolean
  /** The record's own screen has the same fields and more. Without this, a row is read again on the way back. */
  learns?: boolean
}

export interface PagedList<Reply extends ApiReply, Row = RowOf<Reply['data']>> {
  rows: Row[]
  /** The page to ask for next, -1 once everything is there. */
  page: number
  loading: boolean
  /** The last page request failed. `more` retries it. */
  failed: boolean
  readonly ended: boolean
  /** The last page's whole reply, for fields other than the rows, such as a summary. */
  reply?: Reply
  more: () => Promise<void>
  /** Call this when the customer has scrolled to the end of the rows. */
  atBottom: () => unknown
  /** Goes back to the first page without loading it. */
  reset: () => void
  restart: () => Promise<void>
  /**
   * Loads all the pages that are shown anew and replaces them at once, so that the customer keeps
   * their place. If that fails, the old rows stay, and nobody is told.
   */
  renew: () => Promise<void>
  /**
   * The same for a change that concerns few rows: only their pages are loaded, and the first one for
   * new rows. If other rows stand there now, all pages follow.
   */
  renewRows: (isConcerned: (row: Row) => unknown) => Promise<void>
}

type Newest = ReturnType<typeof reading>

const idOf = (row: unknown) => String((row as { id: Code }).id)

/**
 * A list loaded page by page, one request at a time. Replies to requests from before a restart are
 * dropped.
 */
export function usePagedList<Reply extends ApiReply>(
  ask: (page: number) => Promise<Reply | undefined>,
  {
    size,
    ends = onShortPage,
    join = (rows, more) => [...rows, ...more],
    keepRows = false,
    bottom = 'each',
    of,
    moves,
    learns,
  }: ListOptions<RowOf<Reply['data']>> = {},
) {
  type Row = RowOf<Reply['data']>
  const begin = useLatest()
  /** The last page that the customer has scrolled to. It may still be on its way, or have failed. */
  let wanted = 0
  /** Whoever waits for a page, such as a loading indicator, waits no longer once a restart has overtaken it. */
  let letGo = () => {}
  /** A page is on its way, which may be from before a change. `loading` is what the customer sees of that. */
  let isAsking = false
  /** The rows as they came, page by page. */
  let pages: Row[][] = []
  /** What has changed since the rows were read. */
  const unread = new Set<RecordKey>()

  const bottoms = {
    each: more,
    'after-first': () => list.page > 1 && more(),
    // The screen tells of each end only once, so one that comes too soon must not be lost.
    throttled: firstAndLastIn(300, () => more()),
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
    restart,
    renew,
    renewRows,
  }) as PagedList<Reply>

  const shown = typeof of === 'string' ? { kind: of } : of
  const refresh = shown && follow(shown, shown === of)
  if (hasInjectionContext()) onBack(refresh ?? (() => list.failed && unasked(more)))

  /** Returns what brings the rows up to date when the customer comes back to them. */
  function follow(shown: RecordKey, isWhole: boolean) {
    const hasBegun = () => isAsking || list.failed || pages.length > 0
    /** Records that were opened or changed since the last way back. They may have moved on since. */
    const due = new Set<string>()
    /** Reads what has changed, and who comes back meanwhile needs no second reading. */
    let reread: Promise<void> | undefined
    const catchUp = useCatchUp(unread, () => {
      if (!isWhole) return renewRows(() => false)
      const own = renew().finally(() => reread === own && (reread = undefined))
      return (reread = own)
    })

    useEvent('changed', change => {
      if (!hasBegun() || !concerns(change, shown)) return
      const isIt = (row: Row) => same(idOf(row), change.id)
      if (change.news) edit(row => (isIt(row) ? withNews(row, change) : row))
      // Its page is read again all the same, as the others have moved up.
      if (change.news === null) list.rows = list.rows.filter(row => !isIt(row))
      if (change.news && !isWhole) return
      if (!isWhole) due.add(String(change.id))
      unread.add(change)
      catchUp()
    })
    useEvent('seen', record => {
      if (isWhole || record.kind !== shown.kind) return
      if (learns) edit(row => (same(idOf(row), record.id) ? withNews(row, record) : row))
      else due.add(String(record.id))
    })
    return () => {
      if (!hasBegun()) return
      if (isWhole || list.failed) return reread ?? renew()
      for (const id of due) {
        unread.add({ kind: shown.kind, id })
        // The operator may let a new record through much later.
        if (id) due.delete(id)
      }
      if (moves || unread.size) catchUp(renewRows(row => moves?.(row)))
    }
  }

  /** Changes rows where they stand. */
  function edit(change: (row: Row) => Row) {
    pages = pages.map(rows => rows.map(change))
    list.rows = list.rows.map(change)
  }

  /** The rows of a reply, each as it is now. */
  function rowsOf(reply: Reply, newest: Newest) {
    const page = readPage<Reply['data']>(reply)
    const rows = shown
      ? page.rows.map(row => newest(row, { kind: shown.kind, id: idOf(row) }))
      : page.rows
    return { ...page, rows }
  }

  async function more() {
    if (list.ended) return
    wanted = list.page
    if (list.loading) return
    const isNewest = begin()
    if (!isNewest()) return
    const asked = list.page
    isAsking = true
    Object.assign(list, { loading: true, failed: false })
    try {
      const newest = reading()
      const overtaken = new Promise<undefined>(resolve => (letGo = () => resolve(undefined)))
      const reply = await Promise.race([ask(asked), overtaken])
      if (isNewest()) take(reply, newest)
    } finally {
      if (isNewest()) settle()
    }
  }

  function settle() {
    isAsking = false
    Object.assign(list, { loading: false, failed: !list.ended && list.page <= wanted })
  }

  function take(reply: Reply | undefined, newest: Newest) {
    if (reply?.status !== 1) return
    const page = rowsOf(reply, newest)
    list.reply = reply
    list.rows = join(list.page === 1 ? [] : list.rows, page.rows)
    pages = [...pages.slice(0, list.page - 1), page.rows]
    wanted = list.page
    list.page = ends({ ...page, size: size ?? page.size }) ? -1 : list.page + 1
  }

  async function renew() {
    if (list.page === 1) return unasked(restart)
    const isNewest = begin()
    isAsking = true
    // A list that has ended keeps its foot, and asks for no more meanwhile.
    Object.assign(list, { loading: !list.ended, failed: false })
    try {
      const newest = reading()
      const replies: Reply[] = []
      while (replies.length < wanted) {
        const reply = await unasked(() => ask(replies.length + 1))
        if (reply?.status !== 1 || !isNewest()) return
        replies.push(reply)
      }
      list.page = 1
      unread.clear()
      for (const reply of replies) if (!list.ended) take(reply, newest)
    } finally {
      if (isNewest()) settle()
    }
  }

  async function renewRows(isConcerned: (row: Row) => unknown) {
    if (isAsking || list.failed || !pages.length) return renew()
    const newest = reading()
    const changed = [...unread]
    const isDue = (row: Row) => isConcerned(row) || changed.some(({ id }) => same(id, idOf(row)))
    const fresh = new Map<string, Row>()
    for (const [index, rows] of pages.entries()) {
      if (index > 0 && !rows.some(isDue)) continue
      const reply = await unasked(() => ask(index + 1))
      if (reply?.status !== 1 || !pages.length) return
      // Another renewal has come between, which may have read this page before the change.
      if (pages[index] !== rows) return renewRows(isConcerned)
      const now = rowsOf(reply, newest).rows
      if (String(now.map(idOf)) !== String(rows.map(idOf))) return renew()
      for (const row of now) fresh.set(idOf(row), row)
    }
    edit(row => fresh.get(idOf(row)) ?? row)
    for (const record of changed) unread.delete(record)
  }

  function restart() {
    reset()
    return more()
  }

  function reset() {
    begin()
    letGo()
    wanted = 0
    pages = []
    unread.clear()
    Object.assign(list, { page: 1, loading: false, failed: false })
    if (!keepRows) list.rows = []
  }

  return list
}
