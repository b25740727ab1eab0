import { readdirSync, readFileSync } from 'node:fs'
import type { Context } from 'hono'

/** The demo's own files in a folder, by name. */
export const filesIn = (folder: URL, type: string) =>
  new Map(
    readdirSync(folder).map(name => [
      name,
      new File([readFileSync(new URL(name, folder))], name, { type }),
    ]),
  )

/** The part of a file that a request asks for, as "bytes=100-", "bytes=100-199" or "bytes=-100". */
function partOf(range: string, size: number) {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? []
  if (!from && !to) return undefined
  const start = from ? Number(from) : Math.max(0, size - Number(to))
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1
  return start <= end ? { start, end } : undefined
}

/** Gives out a file, which somebody may have uploaded. Phones ask for sound and videos in parts. */
export function served(c: Context, file: File | undefined) {
  if (!file) return c.notFound()
  // An uploaded HTML file must not run scripts in the app's origin.
  c.header('content-security-policy', 'sandbox')
  c.header('content-type', file.type)
  c.header('accept-ranges', 'bytes')
  const part = partOf(c.req.header('range') ?? '', file.size)
  if (!part) return c.body(file.stream())
  c.header('content-range', `bytes ${part.start}-${part.end}/${file.size}`)
  return c.body(file.slice(part.start, part.end + 1).stream(), 206)
}
