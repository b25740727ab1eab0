import { once } from 'node:events'
import type { IncomingMessage } from 'node:http'
import { createServer, type AddressInfo, type Server } from 'node:net'

export const LOOPBACK = '127.0.0.1'

/** Where the demo listens: on this machine only, unless `HOST` says otherwise. */
export const chosenHost = ({ HOST } = process.env) =>
  !HOST || HOST === 'localhost' ? LOOPBACK : HOST

/** "localhost" may resolve to ::1, so a server on 127.0.0.1 also accepts connections there. */
export async function alsoOnIPv6(server: Server) {
  const { address, port } = server.address() as AddressInfo
  if (address !== LOOPBACK && address !== '0.0.0.0') return
  const twin = createServer({ noDelay: true }, socket => server.emit('connection', socket))
  server.once('close', () => twin.close())
  await once(twin.listen(port, '::1'), 'listening').catch(error => {
    // Any other error means that the machine has no IPv6, which is fine.
    if (error.code === 'EADDRINUSE') throw error
  })
}

const loopback = /^(::1|(::ffff:)?127\.[\d.]+)$/
const ownName = /^(localhost|127\.[\d.]+|\[::1\])(:\d+)?$/i

/** Headers that show a request was made by a web page or passed on by a proxy. */
const onBehalf = ['origin', 'sec-fetch-site', 'forwarded', 'x-forwarded-for']

/** Whether a local program sent the request itself. The Host check guards against DNS rebinding. */
export const isOwnProgram = ({ socket, headers }: IncomingMessage) =>
  loopback.test(socket.remoteAddress ?? '') &&
  ownName.test(headers.host ?? '') &&
  !onBehalf.some(name => name in headers)
