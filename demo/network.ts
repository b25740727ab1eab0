import { once } from 'node:events'
import type { IncomingMessage } from 'node:http'
import { createServer, type AddressInfo, type Server } from 'node:net'

export const LOOPBACK = '127.0.0.1'

/** Where the demo listens: on this machine only, unless `HOST` says otherwise. */
export const chosenHost = ({ HOST } = process.env) =>
  !HOST || HOST === 'localhost' ? LOOPBACK : HOST

/** "localhost" may stand for ::1, so a server that listens on 127.0.0.1 takes those callers too. */
export async function alsoOnIPv6(server: Server) {
  const { address, port } = server.address() as AddressInfo
  if (address !== LOOPBACK && address !== '0.0.0.0') return
  const twin = createServer({ noDelay: true }, socket => server.emit('connection', socket))
  server.once('close', () => twin.close())
  await once(twin.listen(port, '::1'), 'listening').catch(error => {
    // Any other error comes from a machine without IPv6.
    if (error.code === 'EADDRINUSE') throw error
  })
}

const loopback = /^(::1|(::ffff:)?127\.[\d.]+)$/
const ownName = /^(localhost|127\.[\d.]+|\[::1\])(:\d+)?$/i

/** What a browser adds for a page, and a proxy for somebody else. */
const onBehalf = ['origin', 'sec-fetch-site', 'forwarded', 'x-forwarded-for']

/** Whether a program of this machine asks for itself. A foreign name that leads here is a page's trick. */
export const isOwnProgram = ({ socket, headers }: IncomingMessage) =>
  loopback.test(socket.remoteAddress ?? '') &&
  ownName.test(headers.host ?? '') &&
  !onBehalf.some(name => name in headers)
