import Storage from 'happy-dom/lib/storage/Storage.js'
import { afterAll } from 'vitest'

// Rules run without a DOM, but the settings ask where the app came from, and much is read from storage.
if (typeof document === 'undefined') {
  Object.assign(globalThis, {
    window: globalThis,
    location: new URL('http://localhost:3000/'),
    localStorage: new Storage(),
    sessionStorage: new Storage(),
  })
}

// A page's timers end with it. Those of a file of unit tests would outlive its window, and fail there.
const timers: NodeJS.Timeout[] = []
globalThis.setTimeout = new Proxy(setTimeout, {
  apply(start, self, values) {
    const timer = Reflect.apply(start, self, values)
    timers.push(timer)
    return timer
  },
})
afterAll(() => timers.forEach(clearTimeout))

// The app's own server isn't there. A request that failed would be logged, perhaps only after its file has ended.
const send = globalThis.fetch
globalThis.fetch = (...request) =>
  String(request[0]).startsWith(location.origin) ? new Promise(() => {}) : send(...request)
