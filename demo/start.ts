import { once } from 'node:events'
import type { Server } from 'node:http'
import { isIPv6, type AddressInfo } from 'node:net'
import { pathToFileURL } from 'node:url'
import { createAdaptorServer } from '@hono/node-server'
import { assets } from './assets'
import { modeCookie } from './modes'
import { alsoOnIPv6, LOOPBACK } from './network'
import { createOperator } from './operator'

/** The folder with the built app. Setting `DIST` lets two builds be tested side by side. */
export const built = process.env.DIST
  ? pathToFileURL(process.env.DIST + '/')
  : new URL('../dist/', import.meta.url)

async function listen(server: Server, port: number, host: string) {
  await once(server.listen(port, host), 'listening')
  await alsoOnIPv6(server).catch(async error => {
    await once(server.close(), 'close')
    if (port) throw error
    // The random port was free for IPv4 but is taken for IPv6, so another is tried.
    await listen(server, port, host)
  })
}

/** Starts the built app and a fresh operator on one port (0: any free one). */
export async function startDemo({ port = 0, host = LOOPBACK } = {}) {
  const { operator, app, upgrade, hangUp } = createOperator()
  app.get('/', async (c, next) => {
    await next()
    const cookie = modeCookie(c.req.url)
    if (cookie) c.header('set-cookie', cookie)
  })
  app.route('/', assets(built))

  const server = createAdaptorServer({
    fetch: app.fetch,
    // A payment puts its whole order into the URL of the messenger's page, which can get very long.
    serverOptions: { maxHeaderSize: 1 << 20 },
  }) as Server
  server.on(
    'upgrade',
    (request, socket, head) => upgrade(request, socket, head) || socket.destroy(),
  )
  await listen(server, port, host)
  const name = [LOOPBACK, '0.0.0.0', '::'].includes(host)
    ? 'localhost'
    : isIPv6(host)
      ? `[${host}]`
      : host

  return {
    operator,
    url: `http://${name}:${(server.address() as AddressInfo).port}`,
    async close() {
      hangUp()
      server.closeAllConnections()
      server.close()
      await once(server, 'close')
    },
  }
}
