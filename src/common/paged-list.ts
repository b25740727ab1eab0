import { reactive } from 'vue'
import type { ApiReply } from '@/api/service'

interface Page<Row> {
  rows: Row[]
  /** How many a full page has, where the server says so. */
  size?: number
}

type Holder<Row> = { data?: Row[]; list?: { data?: Row[] }; per?: number; per_page?: number }

/** The rows of a reply, wherever this endpoint puts them. */
export function readPage<Row>(reply: ApiReply<unknown>): Page<Row> {
  const data = reply.data as Row[] | Holder<Row> | undefined
  const holder: Holder<Row> = Array.isArray(data) ? { data } : (data ?? {})
  const rows = holder.data ?? holder.list?.data ?? []
  const levels = [reply, holder, holder.list ?? {}] as Holder<Row>[]
  const size = levels.map(level => level.per ?? level.per_page).find(Boolean)
  return { rows, size: Number(size) || undefined }
}

/** Most lists end on a page that is not full, or on an empty one where the server names no size. */
export const onShortPage = ({ rows, size = 1 }: Page<unknown>) => rows.length < size
export const onEmptyPage = ({ rows }: Page<unknown>) => !rows.length

interface Options<Row> {
  ends?: (page: Page<Row>) => boolean
  /** How new rows join the old ones. */
  join?: (rows: Row[], more: Row[]) => Row[]
  /** A page that the server refuses can be asked for again, or ends the list. */
  refusal?: 'keep' | 'end'
  /** A restart leaves the old rows until the new first page is there. */
  keepRows?: boolean
}

/**
 * A list that the server gives page by page: one request at a time, and nothing of a list that was
 * restarted meanwhile gets into the new one.
 */
export function usePagedList<Row>(
  ask: (page: number) => Promise<ApiReply<unknown> | undefined>,
  {
    ends = onShortPage,
    join = (rows, more) => [...rows, ...more],
    refusal = 'keep',
    keepRows = false,
  }: Options<Row> = {},
) {
  let run = 0

  const list = reactive({
    rows: [] as Row[],
    /** The page to ask for next, -1 once everything is there. */
    page: 1,
    loading: false,
    get ended() {
      return list.page === -1
    },

    async more() {
      if (list.loading || list.ended) return
      const own = run
      list.loading = true
      try {
        const reply = await ask(list.page)
        if (own === run) take(reply)
      } finally {
        if (own === run) list.loading = false
      }
    },

    /** Back to the first page, without asking for it yet. */
    reset() {
      run++
      list.page = 1
      list.loading = false
      if (!keepRows) list.rows = []
    },

    restart() {
      list.reset()
      return list.more()
    },
  })

  function take(reply: ApiReply<unknown> | undefined) {
    if (reply?.status !== 1) {
      if (refusal === 'end') list.page = -1
      return
    }
    const page = readPage<Row>(reply)
    list.rows = join(list.page === 1 ? [] : (list.rows as Row[]), page.rows) as typeof list.rows
    list.page = ends(page) ? -1 : list.page + 1
  }

  return list
}
