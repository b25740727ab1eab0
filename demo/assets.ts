/*
 * Hands out the built app's files from memory. A request's path becomes a file URL, `once` reads
 * that file on first demand, and text goes out in brotli or gzip if the browser accepts one. Plain
 * and compressed bodies share one map for the whole process, so a file that changes on disk after
 * it was read shows only after a restart.
 */
import { readFile } from 'node:fs/promises'
import { extname } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip } from 'node:zlib'
import { Hono } from 'hono'
import { tellingTimeZone } from './time-zone'

const types: Partial<Record<string, string>> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
}

const isText = (type: string) => /text|json|svg/.test(type)

const quality = { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } }
const shrink = {
  br: (body: Buffer) => promisify(brotliCompress)(body, quality),
  gzip: promisify(gzip) as (body: Buffer) => Promise<Buffer>,
}

const files = new Map<string, Promise<Buffer>>()

/**
 * Keeps the promise, not its result, so requests that arrive together share one read.
 */
function once(key: string, make: () => Promise<Buffer>) {
  const kept = files.get(key) ?? make()
  files.set(key, kept)
  return kept
}

/** Serves the built app. Each file is read and compressed once, however many demos are started. */
export function assets(folder: URL) {
  return new Hono().get('*', async c => {
    const path = c.req.path === '/' ? '/index.html' : c.req.path
    const file = new URL(`.${path}`, folder)
    const type = types[extname(path)] ?? 'application/octet-stream'
    // Resolving the path can step out of the folder through `..`, and such a URL no longer begins
    // with the folder's. The folder's URL must end in a slash, or files would resolve beside it.
    if (!file.href.startsWith(folder.href)) return c.notFound()

    const plain = once(file.href, () =>
      path === '/index.html' ? readFile(file).then(tellingTimeZone) : readFile(file),
    )
    const body = await plain.catch(() => undefined)
    if (!body) {
      // Forgets the failed read, so a file that appears later is found.
      files.delete(file.href)
      return c.notFound()
    }

    c.header('content-type', type)
    // Files in /assets have a content hash in their names, so they can be cached for good.
    c.header(
      'cache-control',
      path.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache',
    )
    if (!isText(type)) return c.body(new Uint8Array(body))
    const accepted = c.req.header('accept-encoding') ?? ''
    // The order of this list decides, not the browser's: "gzip, br" gets brotli.
    const encoding = (['br', 'gzip'] as const).find(name => accepted.includes(name))
    c.header('vary', 'accept-encoding')
    if (!encoding) return c.body(new Uint8Array(body))
    c.header('content-encoding', encoding)
    return c.body(new Uint8Array(await once(file.href + encoding, () => shrink[encoding](body))))
  })
}
