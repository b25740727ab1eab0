import { basename } from 'node:path'
import { fileURLToPath } from 'node:url'
import { serveStatic } from '@hono/node-server/serve-static'

/** The operator's videos. Phones play only what they can ask for in parts, as this allows. */
export const videos = serveStatic({
  root: fileURLToPath(new URL('videos', import.meta.url)),
  rewriteRequestPath: path => basename(path),
})
