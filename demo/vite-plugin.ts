/*
 * Runs the demo operator inside the Vite dev server and restarts it when something in the demo
 * folder changes. Requests for the operator's paths go to it, all others on to Vite. The
 * middleware and the upgrade handler read the shared variable demo at each request, so a restart
 * reaches them without registering them again.
 */
import { join } from 'node:path'
import type { Plugin, ViteDevServer } from 'vite'
import { alsoOnIPv6, chosenHost } from './network.ts'

type Demo = typeof import('./operator') & typeof import('./modes')

/** The operator's addresses; everything else is the app's. */
const OPERATOR =
  /^\/(api|guest|index|rule|oss|oss-image|oss-bucket|own-pictures|chat|amap|qqmap|tiles|messenger|data)\/|^\/demo\/control$/

/** Serves the demo operator from the dev server, so that app and operator share one address. */
export function demoServer(): Plugin {
  return {
    name: 'demo-operator',
    apply: 'serve',
    // A host from the Vite config wins; chosenHost is asked only when there is none.
    config: ({ server }) => ({ server: { host: server?.host ?? chosenHost() } }),
    configureServer: serveOperator,
  }
}

async function serveOperator(server: ViteDevServer) {
  // Unit tests run a dev server too, and need no operator.
  if (process.env.VITEST) return
  const { tsImport } = await import('tsx/esm/api')
  const { getRequestListener } = await import('@hono/node-server')
  const folder = join(server.config.root, 'demo')
  const load = (file: string) => tsImport(join(folder, file), import.meta.url)

  const { modeCookie }: Demo = await load('modes.ts')
  const start = async () => {
    const { createOperator }: Demo = await load('operator.ts')
    const { app, upgrade } = createOperator()
    return { upgrade, listen: getRequestListener(app.fetch) }
  }

  const { httpServer, config } = server
  let demo = await start()
  server.watcher.on('all', async (_, file) => {
    if (!file.startsWith(folder)) return
    try {
      // The variable changes only once the new operator has started, so after a failed load the
      // previous one keeps answering.
      demo = await start()
    } catch (error) {
      config.logger.error(`The demo operator did not start: ${error}`)
    }
  })
  httpServer?.once('listening', () =>
    alsoOnIPv6(httpServer).catch(error => config.logger.warn(String(error))),
  )
  httpServer?.on('upgrade', (request, socket, head) => demo.upgrade(request, socket, head))
  server.middlewares.use(async (request, response, next) => {
    const url = request.url ?? '/'
    const cookie = modeCookie(url)
    if (cookie) response.setHeader('set-cookie', cookie)
    // The pattern for /demo/control ends at the end of the path, so a query must be cut off first.
    if (!OPERATOR.test(url.split('?')[0])) return next()
    await demo.listen(request, response)
  })
}
