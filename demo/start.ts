import { once } from 'node:events'
import type { Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { pathToFileURL } from 'node:url'
import { createAdaptorServer } from '@hono/node-server'
import { assets } from './assets'
import { modeCookie } from './modes'
import { createOperator } from './operator'

/** The folder with the built app. Another one lets two people test side by side. */
export const built = process.env.DIST
  ? pathToFileURL(process.env.DIST + '/')
  : new URL('../dist/', import.meta.url)

/** Starts the built app and a fresh operator on one port (0: any free one). */
export async function startDemo({ port = 0 } = {}) {
  const { operator, app, upgrade, hangUp } = createOperator()
  app.get('/', async (c, next) => {
    await next()
    const cookie = modeCookie(c.req.url)
    if (cookie) c.header('set-cookie', cookie)
  })
  app.route('/', assets(built))

  const server = createAdaptorServer({
    fetch: app.fetch,
    // A payment carries its whole order in the address of the messenger's page.
    serverOptions: { maxHeaderSize: 1 << 20 },
  }) as Server
  server.on(
    'upgrade',
    (request, socket, head) => upgrade(request, socket, head) || socket.destroy(),
  )
  server.listen(port)
  await once(server, 'listening')

  return {
    operator,
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    async close() {
      hangUp()
      server.closeAllConnections()
      server.close()
      await once(server, 'close')
    },
  }
}
